/*
 * Measures the angle of each position around the centre and sums the forward steps into whole
 * circles.
 */
#include "care/rooms/feedring.h"

namespace {
constexpr double forgiven = 15;  // degrees that a hand may slip back
}

void feedRing::setCirclePath(double radius, double girth) {
  inner = radius - girth / 2;
  outer = radius + girth / 2;
}

void feedRing::reset() {
  last.reset();
  travelled.reset();
}

feedRing::outcome feedRing::carry(stage::point at) {
  const stage::point from = at - centre;
  if (from.length() < inner || from.length() > outer) return outcome::off;
  const double angle = std::atan2(from.y, from.x) * stage::RAD2DEG;
  // Wrapped to at most half a turn: from 179 to -179 degrees is 2 forward, not 358 back.
  const double step = std::remainder(angle - last.value_or(angle), 360);
  // last stays where it was, so small slips add up until they pass 15 degrees.
  if (circling() && step <= 0) return step < -forgiven ? outcome::turnedBack : outcome::going;
  last = angle;
  if (step <= 0) return outcome::going;
  const int before = circles();
  travelled = circling() ? *travelled + step : 0;
  return circles() > before ? outcome::circle : outcome::going;
}
