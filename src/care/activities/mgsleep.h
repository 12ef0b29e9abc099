// Rocking to sleep, the bedroom's standing activity. The creature swings with the device, or with a finger that drags
// it; every swing to the other side counts, and enough of them put it to sleep. A shake wakes it, and so does dragging
// it to and fro.
#pragma once
#include "care/activities/toykit.h"
#include "care/microbase.h"
#include "framework/spring.h"

class accel;
class dreamCloud;
class sleepClock;
struct eggStatus;
namespace stage {
struct accelerometer;
}

class mgSleep : public microBase {
 public:
  explicit mgSleep(const activityArgs& a);
  void update() override;
  std::vector<std::shared_ptr<node>> notInPhoto() override;

  void sleep();
  /// The egg itself wakes after `delay` ms; its face and the room do at once.
  void wakeup(double delay = 0, bool dizzy = false);
  /// Seconds until its energy is ideal.
  double getSleepTime() const;
  /// Shows a text low on the screen, which fades. Nothing in the game calls it.
  void hitText(const std::string& text);

  // While it sleeps; either may be missing.
  std::shared_ptr<sleepClock> clock;
  std::shared_ptr<dreamCloud> dream;

 protected:
  void onDestroy() override;

 private:
  bool sleeping() const;
  bool heedsTilts() const;
  void ignoreTilts(double ms);
  void read(const accelerometer& reading);
  bool feel(const touch& t);
  void shake();
  void statusChanged(const eggStatus& e);
  void rock();
  void showClock();
  void hideClock();
  void offerDream();

  const qvSpring before;  // the creature's spring as it was
  const std::shared_ptr<accel> tilt;
  struct grip {
    double upright = 0;  // the finger's x at which the creature is upright; a long stroke moves it
    double angle = 0;
    int side = 0;        // to which the finger has pulled a sleeping creature
    bool wakes = false;  // the creature slept already when the finger came down
  };
  std::optional<grip> hand;
  int side;                   // of the last swing: -1, 0 or 1
  int rocks = 0, drocks = 0;  // counted and needed
  int shakes = 0;
  bool looksAsleep = false;
  deadline timeout, ztimer;
  timer settling, waking;
};
