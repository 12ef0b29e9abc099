#include "framework/dragarea.h"
#include <numeric>
#include "stage/shape.h"

qvDragArea::qvDragArea(const place& at, const ways& w) : qvSpriteBase(at), how(w) {
  makeTouchArea(w.width, w.height, {.parent = ui, .x = w.width / 2, .y = w.height / 2});
  ui->onTouch(lasting(), [this](touch& t) { return onTouch(t); });
  last.reserve(4);
}

bool qvDragArea::onTouch(touch& t) {
  if (!senabled) return how.takes;
  if (how.sharewith) how.sharewith(t);
  const double at = how.across ? t.x : t.y;
  switch (t.phase) {
    case touch::began:
      if (!movable()) return false;
      press(how.across ? t.xStart : t.yStart);
      return how.takes;
    case touch::moved:
      if (!finger && how.forcestart && movable()) {
        press(at);
        hold(t.id);
      }
      if (!finger || (!holder && std::abs(at - *finger) < how.slack)) return false;
      if (!holder) hold(t.id);
      dragTo((at - *finger) * how.pace + origin);
      return how.takes;
    case touch::ended:
    case touch::cancelled: break;
  }
  const bool was = dragged();
  if (was && t.phase == touch::ended)
    speed = (position() - std::accumulate(last.begin(), last.end(), 0.) / static_cast<double>(last.size())) * how.fling;
  letGo();
  return was && how.takes;
}

void qvDragArea::press(double at) {
  finger = at;
  origin = position();
  last.assign(1, origin);
  speed = 0;
}

void qvDragArea::hold(int id) {
  holder = id;
  setFocus(ui, id);
  onHold();
  ui->postHere(moving{});
}

void qvDragArea::letGo() {
  if (holder) setFocus({}, *holder);
  holder.reset();
  finger.reset();
}

void qvDragArea::remember() {
  last.insert(last.begin(), position());
  if (last.size() > 3) last.pop_back();
}

void qvDragArea::disableScroll() {
  if (!senabled) return;
  senabled = false;
  letGo();
}
