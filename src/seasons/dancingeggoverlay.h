// The player's eggs in their costumes. They wait below the screen's lower edge, and jump up at a knock.
#pragma once
#include "framework/sprite.h"

struct costumedEgg;

class DancingEggOverlay : public qvSpriteBase {
 public:
  using Args = spriteArgs;
  explicit DancingEggOverlay(const Args& a);

  /// The eggs stay up until `lower` was called as often as `raise`.
  void raise();
  void lower();

 private:
  void loadEggList(const std::vector<costumedEgg>& list);
  double hiding = 0;  // where they wait
  int knocks = 0;
  moveHandle sliding;
};
