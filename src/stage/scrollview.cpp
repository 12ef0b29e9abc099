#include "stage/scrollview.h"
#include <cmath>
#include "stage/shape.h"

namespace stage {

namespace {
constexpr double tapReach = 10;   // points that a tap may wander
constexpr double friction = .93;  // of the speed, from frame to frame
constexpr double softness = .5;   // of the finger's way beyond an end
constexpr double pull = .25;      // of the way back, from frame to frame
}  // namespace

scrollview::scrollview(const Args& a)
    : group({.at = a.at}),
      wide(a.width),
      tall(a.height),
      takesAnyDrag(a.takesAnyDrag),
      moved(add<group>({})),
      high(a.scrollHeight) {
  const auto ground = add<touchArea>({wide, tall, {.x = wide / 2, .y = tall / 2, .index = 1}});
  ground->onTouch([](touch&) { return true; });
  clipTo(box{0, 0, wide, tall});
}

void scrollview::setScrollHeight(double h) {
  high = h;
  if (!dragging && !gliding.running() && at > end()) put(end());
}

void scrollview::put(double y) {
  if (y == at) return;
  at = y;
  moved->y = -std::round(at * 4) / 4;
  postHere(scrolled{at});
}

void scrollview::stop() {
  gliding.cancel();
  going.cancel();
  speed = 0;
}

void scrollview::scrollTo(double y, double ms) {
  stop();
  y = std::clamp(y, 0., end());
  if (ms <= 0) return put(y);
  going = tween({.from = at, .to = y, .time = ms, .ease = ease::inOutQuad, .step = [this](double v) { put(v); }});
}

bool scrollview::isDrag(const touch& t) const {
  return takesAnyDrag ? t.way().length() >= tapReach : std::abs(t.way().y) > tapReach;
}

bool scrollview::follow(const touch& t) {
  if (finger >= 0 && t.id != finger) return false;
  const bool over = t.phase == touch::ended || t.phase == touch::cancelled;
  const bool began = !dragging && t.phase == touch::moved && !locked && isDrag(t);
  if (t.phase == touch::began) {
    finger = t.id;
    stop();
  } else if (began) {
    dragging = true;
    held = toLocal(t.at()).y;
    heldAt = seen = at;
    gliding = eachFrame([this] { glide(); });
  } else if (dragging && t.phase == touch::moved) {
    drag(t);
  }
  const scrollTouch heard{t, dragging};
  if (over) {
    finger = -1;
    dragging = false;
  }
  postHere(heard);
  return began;
}

void scrollview::drag(const touch& t) {
  if (end() <= 0) return;
  const double y = heldAt + held - toLocal(t.at()).y, kept = std::clamp(y, 0., end());
  put(kept + (y - kept) * softness);
}

void scrollview::glide() {
  if (dragging) {
    speed = speed * .4 + (at - seen) * .6;
    seen = at;
    return;
  }
  const double inside = std::clamp(at, 0., end());
  speed *= at == inside ? friction : friction / 2;
  const double back = (inside - at) * pull;
  if (std::abs(speed) < .3 && std::abs(back) < .1) {
    stop();
    put(inside);
    return postHere(scrolled{at, true});
  }
  put(at + speed + back);
}

}  // namespace stage
