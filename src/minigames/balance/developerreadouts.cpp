#include "minigames/balance/developerreadouts.h"
#include <fmt/format.h>
#include "app/fonts.h"
#include "framework/followwindow.h"
#include "minigames/balance/balanceround.h"

developerReadouts::developerReadouts(const Args& a) : group({.at = a.at}) {
  const auto addGauge = [this](const std::string& text, point at) {
    return add<dbgDirIndicator>({.radius = 25, .text = text, .fontsize = 14, .at = {.x = at.x, .y = at.y}});
  };
  forces = addGauge("Accelerometer", {AS::w50, 70});
  across = addGauge("X ang", {AS::w50 + 80, 70});
  along = addGauge("Y ang", {AS::w50 + 160, 70});
  wind = addGauge("Wind", {});
  for (auto* number : {&speed, &windSpeed}) *number = add<label>({.font = face::AndesExtraBold, .size = 20});
  followWindow(*this, [this, vane = a.beside.vane, gauge = a.beside.gauge](const box&) {
    wind->x = vane->x + vane->arrow->width() + 60, wind->y = vane->y;
    windSpeed->x = wind->x, windSpeed->y = wind->boundsInParent().top - 40;
    speed->x = gauge->x, speed->y = gauge->y;
  });
}

void developerReadouts::show(const balanceRound& round, const tiltFilter& tilt) {
  const windSettings& rules = round.rules.wind;
  forces->setForces(tilt.forceX, tilt.forceY);
  across->setAngleAndForce(round.hand.angle, round.steeringRatio());
  along->setAngleAndForce(tilt.speedAngle(), round.hand.pace);
  wind->setAngleAndForce(round.wind.direction, shareBetween(round.wind.speed, 0, rules.high > 0 ? rules.high : 1));
  speed->write(fmt::format("{:3.2f} mph", round.milesPerHour()));
  windSpeed->write(fmt::format("{:4.2f} mph", round.wind.speed * rules.conversion));
}
