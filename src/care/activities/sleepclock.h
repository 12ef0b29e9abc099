// The alarm clock beside the sleeping creature: it counts down, rings and shakes at zero, and fades at a tap.
#pragma once
#include "framework/sprite.h"
#include "stage/image.h"

class sleepClock : public qvSpriteBase {
 public:
  struct Args {
    double time = 0;           // seconds
    std::function<void()> fn;  // when it has faded; its owner then ends it
    place at;
  };
  explicit sleepClock(const Args& a);
  void update() override;
  /// With time left it stops ringing.
  void setTime(double seconds);
  bool ringing() const { return shaking.running(); }

  int h = 0, m = 0, s = 0;  // as shown

 protected:
  void onDestroy() override;

 private:
  void onEnd();
  void standStill();
  void fadeDie();

  const std::function<void()> returnfn;
  const std::shared_ptr<group> cui;  // what fades and shakes
  std::vector<std::shared_ptr<sprite>> digits;
  std::int64_t time = 0;  // when it rings, on the wall clock
  timer shaking;
  bool fading = false;
};
