// How far the device is tilted, smoothed. Tilting keeps the screen awake. Who makes a filter stops it:
//   tilt = make<accel>();   …   tilt->stopAccel();
#pragma once
#include "stage/life.h"

namespace stage {
struct accelerometer;
}

class accel : public stage::life {
 public:
  accel();

  double ax = 0, lastax = 0;  // degrees, now and before the latest reading
  const double maxr;          // the most that it reports, to either side

  void stopAccel() { destroy(); }

 protected:
  void onDestroy() override;

 private:
  void read(const stage::accelerometer& reading);
  void checkAccumulatedAX();
  double fx = 0, fy = 0;  // gravity, smoothed
  double change = 0;      // degrees since the last check
};
