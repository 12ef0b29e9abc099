// Small sums that the standard library lacks. Angles are in radians. The game itself uses only `choose` and `sgn`.
#pragma once
#include <cmath>
#include <limits>
#include <numbers>
#include "stage/clock.h"

namespace math {

inline constexpr double euler = std::numbers::e, phi = std::numbers::phi;
inline constexpr double ind = std::numeric_limits<double>::quiet_NaN();

/// -1, 0 or 1.
inline double sgn(double x) { return x == 0 ? 0 : x / std::abs(x); }

inline double dist(double x1, double y1, double x2, double y2) { return std::hypot(x2 - x1, y2 - y1); }
inline constexpr auto distance = dist;

inline double randRange(double a, double b) { return stage::random().between(a, b); }

/// One of a list, which is not empty; each is equally likely.
template <class List>
auto& choose(const List& list, stage::dice& dice = stage::random()) {
  return list.begin()[dice.whole(0, std::ssize(list) - 1)];
}

/// A step towards the target, and never past it.
inline double approach(double value, double target, double step) {
  step = std::abs(step);
  return value < target ? std::min(value + step, target) : std::max(value - step, target);
}

/// The same angle above -pi, up to pi.
inline double normalizeAngle(double angle) {
  const double rest = std::remainder(angle, 2 * std::numbers::pi);
  return rest == -std::numbers::pi ? std::numbers::pi : rest;
}

/// How far to turn from `b` to `a` on the shorter way; 0 when they are opposite.
inline double angleDifference(double a, double b) {
  const double d = normalizeAngle(a - b);
  return d < std::numbers::pi ? d : 0;
}

inline double approachAngle(double value, double target, double step) {
  return approach(value, value + angleDifference(target, value), step);
}

}  // namespace math
