#include "egg/accel.h"
#include "app/app.h"
#include "app/tuning.h"
#include "stage/device.h"
#include "stage/stage.h"

accel::accel() : maxr(B.sleepMaxRotation) {
  tilt::setFrequency(50);
  hear<accelerometer>([this](auto& e) { read(e); });
  every(1000, [this] { checkAccumulatedAX(); });
}

void accel::onDestroy() { tilt::setFrequency(10); }

void accel::read(const accelerometer& r) {
  const double length = std::hypot(r.xGravity, r.yGravity, r.zGravity);
  if (APP->gpause || length == 0) return;
  fx = .75 * r.xGravity / length + .25 * fx;
  fy = .75 * r.yGravity / length + .25 * fy;
  const double angle = std::clamp(std::asin(std::clamp(-fy, -1., 1.)) * RAD2DEG, -maxr, maxr);
  change += std::abs(angle - ax);
  lastax = std::exchange(ax, fx > 0 ? -angle : angle);
}

void accel::checkAccumulatedAX() {
  if (std::exchange(change, 0) <= 10) return;
  device::setIdleTimer(false);
  APP->after(500, [] { device::setIdleTimer(true); });
}
