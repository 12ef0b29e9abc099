#include "minigames/balance/steering.h"
#include "minigames/balance/balancetuning.h"

double shareBetween(double value, double from, double to) {
  if (value <= from) return 0;
  return value >= to ? 1 : (value - from) / (to - from);
}

void tiltFilter::read(const stage::accelerometer& sample) {
  forceX = (forceX + (sample.xGravity < 0 ? sample.yGravity : -sample.yGravity)) / 2;
  forceY = (forceY + std::abs(sample.xGravity)) / 2;
  forceZ = (forceZ + sample.zGravity) / 2;
}

double tiltFilter::controlAngle() const { return -std::atan2(forceX, forceY) * stage::RAD2DEG; }

double tiltFilter::speedAngle() const { return std::clamp(90 - std::atan2(forceY, forceZ) * stage::RAD2DEG, -90., 0.); }

bool arrowKeys::press(const std::string& key, bool down) {
  if (key != "left" && key != "right" && key != "up" && key != "down") return false;
  if (down)
    held.insert(key);
  else
    held.erase(key);
  return true;
}

void arrowKeys::step(double ms) {
  const int side = direction("left", "right");
  const double sofar = now.angle * side;
  now.angle = side * (sofar > 0 ? std::min(sofar + EB.keyAngleRate * ms / 1000, EB.keyAngleMax) : EB.keyAngleStart);
  now.pace = std::clamp(now.pace + direction("down", "up") * EB.keyPaceRate * ms / 1000, 0., 1.);
}

carrying steering::now() const {
  const double tipped = shareBetween(-tilt.speedAngle(), EB.controlTiltAngleMin, EB.controlTiltAngleMax);
  return {tilt.controlAngle() + keys.now.angle, std::max(tipped, keys.now.pace)};
}
