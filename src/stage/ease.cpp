#include "stage/ease.h"
#include <cmath>
#include <numbers>

namespace stage::ease {

namespace {
constexpr double pi = std::numbers::pi, over = 1.70158;
/// The second half of a curve that goes in and out mirrors the first.
template <class F>
double bothEnds(double t, F in) {
  return t < .5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}
}  // namespace

double linear(double t) { return t; }
double inQuad(double t) { return t * t; }
double outQuad(double t) { return 1 - inQuad(1 - t); }
double inOutQuad(double t) { return bothEnds(t, inQuad); }
double inCubic(double t) { return t * t * t; }
double outCubic(double t) { return 1 - inCubic(1 - t); }
double inOutCubic(double t) { return bothEnds(t, inCubic); }
double inSine(double t) { return 1 - std::cos(t * pi / 2); }
double inOutSine(double t) { return (1 - std::cos(t * pi)) / 2; }
double inExpo(double t) { return t <= 0 ? 0 : std::pow(2, 10 * (t - 1)); }
double inOutBack(double t) {
  return bothEnds(t, [](double u) { return u * u * ((over * 1.525 + 1) * u - over * 1.525); });
}
double outBounce(double t) {
  constexpr double n = 7.5625, d = 2.75;
  if (t < 1 / d) return n * t * t;
  if (t < 2 / d) {
    t -= 1.5 / d;
    return n * t * t + .75;
  }
  if (t < 2.5 / d) {
    t -= 2.25 / d;
    return n * t * t + .9375;
  }
  t -= 2.625 / d;
  return n * t * t + .984375;
}
double hop(double t) { return 4 * t * (1 - t); }
double sway(double t) { return (1 - std::cos(2 * t * pi)) / 2; }
double thereAndBack(double t) { return t < .5 ? 2 * t : 2 - 2 * t; }

}  // namespace stage::ease
