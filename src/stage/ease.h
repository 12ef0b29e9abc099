// Easing curves: how far a move has come (0 to 1) after a share of its time (0 to 1).
#pragma once
#include <functional>

namespace stage {

using easing = std::function<double(double)>;

namespace ease {
double linear(double t);
double inQuad(double t);
double outQuad(double t);
double inOutQuad(double t);
double inCubic(double t);
double outCubic(double t);
double inOutCubic(double t);
double inSine(double t);
double inOutSine(double t);
double inExpo(double t);
double inOutBack(double t);
double outBounce(double t);
// There and back: 0, 1, 0.
double hop(double t);           // thrown up, and down again by its weight
double sway(double t);          // slower towards both ends, and without a jerk when it repeats
double thereAndBack(double t);  // at one pace
}  // namespace ease

}  // namespace stage
