// Shaking the device makes the creatures of a yard hop from slot to slot, and tilting it keeps the screen awake.
#pragma once
#include "places/yard/yardscene.h"

class accel;
class popup;

class yardShake : public life {
 public:
  struct Args {
    std::shared_ptr<modelHouse> house;
    std::shared_ptr<yardScene> scene;
    std::function<bool()> mayStart;
  };
  explicit yardShake(const Args& a);

  bool shaking() const { return episode.has_value(); }
  /// Tells of shaking when a creature has moved in, and from then on until the player has understood.
  void hint(bool afterHatching);

 protected:
  void onDestroy() override;

 private:
  void shaken();
  void closeHint();
  void step();
  void shuffle();

  const Args args;
  struct times {
    double start, last;  // of the shakes, by the game clock
  };
  std::optional<times> episode;
  const std::shared_ptr<accel> tilt;
  std::weak_ptr<popup> shakePopup;
};
