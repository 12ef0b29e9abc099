#include "minigames/balance/balanceround.h"
#include <fmt/format.h>
#include "app/mathx.h"

balanceRound::balanceRound(const std::string& key) : difficulty(key), rules(EB.checked(key)), wind(rules.wind) {}

void balanceRound::step(double ms, carrying how, stage::dice& dice) {
  const double full = rules.control.maxRotationForceAngle;
  hand = {std::clamp(how.angle, -full, full), how.pace};
  distance += walkingSpeed() * ms / 1000;
  wind.step(ms, played, dice);
  lastForce = EB.bDisableEggForces ? 0 : force();
  lean = std::clamp(lean + lastForce * ms / 1000, -rules.egg.maxRotation, rules.egg.maxRotation);
  played += ms;
}

double balanceRound::force() const {
  const double gravity =
      std::abs(lean) > rules.gravity.deadZone ? rules.gravity.force * std::sin(lean * stage::DEG2RAD) : 0;
  const double speedFactor = 1 + milesPerHour() / rules.control.speedInterval * rules.control.speedMultiplier;
  return gravity + steeringRatio() * rules.control.force * speedFactor + wind.push();
}

double balanceRound::steeringRatio() const {
  const auto& control = rules.control;
  return math::sgn(hand.angle) *
         shareBetween(std::abs(hand.angle), control.minRotationForceAngle, control.maxRotationForceAngle);
}

int balanceRound::coins() const {
  return static_cast<int>(distance / EB.pixelsPerYard * rules.reward.coinsPerYard +
                          played / 1000 * rules.reward.coinsPerSecond);
}

std::string balanceRound::mood() const {
  const double size = std::abs(lean);
  if (size < rules.egg.zone0) return "ebZone0";
  if (size < rules.egg.zone1) return "ebZone1";
  if (size < rules.egg.zone2) return "ebZone2";
  return size < rules.egg.zone3 ? "ebZone3" : "ebLose";
}

stage::point balanceRound::walkOffset() const {
  const double phase = (distance / EB.walkEffectScrollPixelsPerCycle + .25) * 360 * stage::DEG2RAD;
  return {EB.walkEffectMaxOffsetX * std::cos(phase), EB.walkEffectMaxOffsetY * std::abs(std::sin(phase))};
}

std::string getStringForGameTime(double ms) {
  const auto tenths = static_cast<long long>(ms / 100 + 1e-6);  // sums of frame times may fall short by a hair
  return fmt::format("{}:{:02}:{}", tenths / 600, tenths / 10 % 60, tenths % 10);
}

int wholeYards(double distance) { return static_cast<int>(distance / EB.pixelsPerYard); }
