#include "framework/simplescroller.h"
#include "framework/qvmath.h"
#include "stage/clock.h"

namespace {
constexpr double dt = frameTime / 1000;
}

qvSimpleScroller::qvSimpleScroller(const Args& a)
    : qvDragArea(a.at, {.width = a.width, .height = a.height, .across = false, .fling = 20, .takes = false}),
      sui(make<group>({.at = {.parent = ui}})) {
  if (a.usemask) ui->clipTo(box{0, 0, a.width, a.height});
}

void qvSimpleScroller::dragTo(double to) { sui->y = std::min(std::max(to, lowest()), 10.); }

void qvSimpleScroller::update() {
  if (dragged()) return remember();
  if (std::abs(speed) <= .01) return;
  sui->y += speed * dt;
  speed *= .85;
  const double top = 10, bottom = lowest();
  if (sui->y < bottom && bottom < 0)
    sui->y = bottom;
  else if (sui->y > top)
    sui->y = top;
  else
    return;
  speed *= -.05;
}

qvSimpleHScroller::qvSimpleHScroller(const Args& a)
    : qvDragArea(a.at, {.width = a.width, .height = a.height, .forcestart = a.forcestart, .sharewith = a.sharewith}),
      sui(make<group>({.at = {.parent = ui, .x = 1}})),
      snapon(a.snapon),
      snapcenter(a.width * a.snapat),
      damp(a.damp),
      sidepad(a.sidepad) {
  if (a.usemask) ui->clipTo(box{0, 0, a.width, a.height});
}

void qvSimpleHScroller::onHold() { oldidx = std::exchange(snapidx, 0); }

void qvSimpleHScroller::dragTo(double to) {
  const double lowest = how.width - sui->width() - sidepad - snapcenter / 2 - 10;
  sui->x = std::min(std::max(to, lowest), snapcenter + 10);
  onMove();
}

void qvSimpleHScroller::update() {
  if (dragged()) return remember();
  if (snapon == 0) coast();
  const double extent = sui->width() + snapcenter / 2, lowest = how.width - extent - sidepad;
  if (sui->x < lowest && extent > how.width) {
    sui->x = lowest;
    speed *= -.05;
  } else if (sui->x > snapcenter + sidepad) {
    sui->x = snapcenter + sidepad;
    speed *= -.05;
  }
  if (snapon != 0) settle();
}

void qvSimpleHScroller::coast() {
  if (speed == 0) return;
  sui->x += speed * dt;
  speed = std::abs(speed) < .01 ? 0 : speed * damp;
  onMove();
}

void qvSimpleHScroller::settle() {
  const double place = std::min(roundUp((sui->x - snapcenter) / snapon), 0.), target = place * snapon + snapcenter;
  const double h = dt * 5;
  fx -= speed;
  speed += fx * h;
  sui->x += speed * h;
  fx = (target - sui->x) * .7;
  if (std::abs(speed) >= .01 || std::abs(fx) >= .05) return onMove();
  fx = speed = 0;
  if (sui->x == target) return;
  sui->x = target;
  snapidx = 1 - static_cast<int>(place);
  ui->postHere(snapped{snapidx, oldidx});
}
