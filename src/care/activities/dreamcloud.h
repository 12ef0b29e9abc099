// The thought cloud of a sleeping creature: the button that leads into its dream.
#pragma once
#include "stage/shape.h"

class button;

/// The sky of a dream, by the dreamer's strongest trait.
stage::painting dreamSky(const std::string& personality);

class dreamCloud : public stage::group {
 public:
  struct Args {
    std::string personality;
    std::function<void()> onInside;  // called when the dream's sky covers the screen; it clears within half a second
    stage::place at;
  };
  explicit dreamCloud(const Args& a);

  /// Has a finger point at the cloud.
  void remind();
  /// Fades the cloud out and ends it.
  void vanish();
  bool zooming() const { return chosen; }

 private:
  void bob(const std::shared_ptr<node>& picture);
  void zoom();

  const Args args;
  std::shared_ptr<button> btnSleepMinigame;
  stage::moveHandle appearing;
  bool chosen = false;
};
