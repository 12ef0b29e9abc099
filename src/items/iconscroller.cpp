#include "items/iconscroller.h"
#include <numeric>
#include "app/app.h"
#include "stage/shape.h"

namespace {
constexpr double threshold = 20, overshoot = 10, rebound = .05;
}

iconscroller::iconscroller(const Args& a) : qvSpriteBase(a.at), sui(ui->add<group>({})), args(a) {
  resize(a.width, a.height);
  ui->onTouch(lasting(), [this](touch& t) { return feel(t); });
}

void iconscroller::resize(double width, double height) {
  args.width = width, args.height = height;
  if (area) area->destroy();
  const place middle{.parent = ui, .x = width / 2, .y = height / 2, .index = 1};
  area = args.debug
             ? makeRectangle({.width = width, .height = height, .look = {.fill = color{1, 1, 1, .59f}}, .at = middle})
             : makeTouchArea(width, height, middle);
  if (args.maskfile.empty()) return;
  ui->setMask({.file = args.maskfile, .x = middle.x, .y = middle.y, .xScale = width / 256, .yScale = height / 256});
}

bool iconscroller::feel(const touch& t) {
  if (!scrolls) return true;
  if (const auto other = args.sharewith.lock()) other->feel(t);
  const point start{t.xStart, t.yStart};
  if (t.phase == touch::began) {
    letGo();
    if (extent() < args.height) return false;
    grip = finger{t.id, start, t.yStart - sui->y, {sui->y}};
    vy = 0;
    return true;
  }
  if (!grip || grip->id != t.id || grip->start != start) return t.phase == touch::moved;
  if (t.phase == touch::moved) return follow(t);
  const bool dragged = grip->drags;
  if (dragged && t.phase == touch::ended) {
    const auto& places = grip->places;
    vy = 20 * (sui->y - std::accumulate(places.begin(), places.end(), 0.) / static_cast<double>(places.size()));
  }
  letGo();
  return dragged;
}

bool iconscroller::follow(const touch& t) {
  const double wanted = t.y - grip->offset;
  if (!grip->drags && std::abs(wanted - sui->y) < threshold) return false;
  const double highest = args.height - extent() - args.bottompad - overshoot;
  sui->y = std::min(std::max(wanted, highest), args.toppad + overshoot);
  if (std::exchange(grip->drags, true)) return true;
  setFocus(ui, t.id);
  ui->postHere(moving{});
  return true;
}

void iconscroller::letGo() {
  if (isDragged() && focusOf(grip->id) == ui) setFocus({}, grip->id);
  grip.reset();
}

void iconscroller::update() {
  qvSpriteBase::update();
  if (isDragged()) {
    grip->places.insert(grip->places.begin(), sui->y);
    if (grip->places.size() > 3) grip->places.pop_back();
    stopped = false;
  } else {
    coast();
  }
  if (args.mhide) hideFarRows();
}

void iconscroller::coast() {
  const double content = extent(), free = sui->y + vy * APP->fdiff;
  const double highest = content < args.height ? args.toppad : args.height - content - args.bottompad;
  sui->y = std::min(std::max(free, highest), args.toppad);
  if (frozen) return;
  vy *= sui->y == free ? args.damp : -args.damp * rebound;
  stopped = std::abs(vy) < .1;
  if (stopped) vy = 0;
}

void iconscroller::hideFarRows() {
  constexpr double margin = 50;
  for (auto& row : sui->children()) {
    const double top = row->y + sui->y;
    row->visible = top <= args.height + margin && top + row->height() >= -margin;
  }
}

void iconscroller::reset() {
  vy = 0;
  sui->y = 0;
}

void iconscroller::lock() {
  frozen = sui->height() + 4;
  disableScroll();
}

void iconscroller::unlock() {
  frozen.reset();
  enableScroll();
}

void iconscroller::disableScroll() {
  scrolls = false;
  letGo();
}
