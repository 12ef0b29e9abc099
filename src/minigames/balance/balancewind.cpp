#include "minigames/balance/balancewind.h"

double onCircle(double degrees) { return std::fmod(std::fmod(degrees, 360) + 360, 360); }

void balanceWind::step(double ms, double played, stage::dice& dice) {
  if (untilChange <= 0) changeWind(played, dice);
  untilChange -= ms;
  const double share = ms / (1000 * EB.windChangeDuration);
  if (speed != targetSpeed) moveSpeed(share);
  if (direction != targetDirection) moveDirection(share);
}

void balanceWind::changeWind(double played, stage::dice& dice) {
  const auto raw = dice.whole(static_cast<int>(settings.low), static_cast<int>(settings.high));
  const auto towards = dice.whole(0, 360 / settings.increment - 1) * settings.increment;
  const double growth = 1 + played / 1000 / settings.timeInterval * settings.timeMultiplier;
  changeTo(static_cast<double>(raw), growth, static_cast<double>(towards));
}

/// A wind that rises does so at the pace of its raw speed, however much it has grown.
void balanceWind::changeTo(double raw, double growth, double towards) {
  speedChange = raw - speed;
  targetSpeed = raw * growth;
  directionChange = std::remainder(towards - direction, 360);
  targetDirection = towards;
  untilChange = settings.update * 1000;
}

void balanceWind::moveSpeed(double share) {
  speed += speedChange * share;
  if (speedChange > 0 ? speed > targetSpeed : speed < targetSpeed) speed = targetSpeed;
}

void balanceWind::moveDirection(double share) {
  direction = onCircle(direction + directionChange * share);
  if (std::abs(direction - targetDirection) < std::abs(directionChange) * 4 / 9) direction = targetDirection;
}

std::string balanceWind::gust() const {
  if (speed < EB.windSpeedLow) return {};
  if (speed < EB.windSpeedMedium) return "mg_eb_windgust1";
  return speed < EB.windSpeedHigh ? "mg_eb_windgustheavy1" : "mg_eb_windgustheavy2";
}
