#include "ui/transitions.h"
#include "app/tuning.h"

using namespace stage;

namespace transitions {

namespace {

moveHandle rescale(node& n, point to, double time, easing ease, done then) {
  return n.move(n,
                {.xScale = to.x, .yScale = to.y, .time = time, .ease = std::move(ease), .onComplete = std::move(then)});
}

/// Shoots past the target and swings until it rests there.
double spring(double p) {
  p = std::clamp(p, 0., 1.);
  return p * (30 + p * (-150 + p * (290 + p * (-245 + p * 76))));
}

moveHandle pop(node& n, double time, double peak, done then) {
  const point rest{n.xScale, n.yScale};
  const auto scale = [&n, rest](double k) { n.xScale = rest.x * k, n.yScale = rest.y * k; };
  const auto swell = [=](double p) {
    scale(p < .5 ? 1 + (peak - 1) * ease::inOutCubic(2 * p) : peak + (1 - peak) * ease::inOutBack(2 * p - 1));
  };
  return n.tween({.time = time, .step = swell, .onComplete = [=] {
                    scale(1);
                    if (then) then();
                  }});
}

}  // namespace

moveHandle buttonPress(node& n, done then) {
  const auto grey = static_cast<float>(B.BUTTON_PRESS_DARKENING);
  const double k = B.BUTTON_TRANSITION_PRESSED_SCALE;
  n.tint = color{grey, grey, grey};
  return rescale(n, {n.xScale * k, n.yScale * k}, B.BUTTON_PRESS_TIME, {}, std::move(then));
}

moveHandle buttonCancel(node& n, point rest, done then) {
  n.tint = color{};
  return rescale(n, rest, B.BUTTON_CANCEL_TIME, {}, std::move(then));
}

moveHandle buttonRelease(node& n, point rest, done then) {
  n.tint = color{};
  return rescale(n, rest, B.BUTTON_RELEASE_TIME, spring, std::move(then));
}

moveHandle badgeCollect(node& n, done then) {
  return pop(n, B.BADGE_COLLECT_POP_TIME, B.BADGE_COLLECT_POP_SCALE, std::move(then));
}
moveHandle itemPurchased(node& n, done then) {
  return pop(n, B.ITEM_PURCHASED_POP_TIME, B.ITEM_PURCHASED_POP_SCALE, std::move(then));
}

}  // namespace transitions
