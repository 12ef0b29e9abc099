#include "framework/gestures.h"
#include <cmath>
#include "framework/appsize.h"
#include "framework/log.h"
#include "stage/shape.h"

namespace {
/// The desktop's second finger comes down where the first one is: the pinch has both at once, and begins when they are
/// as far apart as two real fingers must be.
constexpr double fingerWidth = 40;
}  // namespace

gestureBase::gestureBase(const std::shared_ptr<group>& host)
    : sheet(makeTouchArea(AS::width, AS::height, {.parent = host, .x = AS::w50, .y = AS::h50})) {
  sheet->onTouch(lasting(), [this](touch& t) { return enabled() && onDrag(t); });
}

void gestureBase::onDestroy() { sheet->destroy(); }

arcGesture::arcGesture(const Args& a) : gestureBase(a.host), centre{a.x, a.y}, fn(a.fn), debug(a.debug), host(a.host) {
  setCirclePath(a.radius, a.girth);
}

void arcGesture::setCirclePath(double radius, double girth) {
  inc = radius - girth / 2;
  outc = radius + girth / 2;
  if (!debug) return;
  if (ring) ring->destroy();
  ring = makeDisc({.radius = radius,
                   .look = {.fill = {}, .stroke = color{1, 1, 1, .3f}, .strokeWidth = girth},
                   .at = {.parent = host, .x = centre.x, .y = centre.y}});
}

bool arcGesture::onDrag(touch& t) {
  const point away = centre - t.at();
  const bool down = t.phase == touch::began || t.phase == touch::moved;
  arcReport report{.r = lastr, .p = t.phase, .x = t.x, .y = t.y};
  if (down && away.length() >= inc && away.length() <= outc) {
    const double r = std::fmod(std::atan2(away.y, away.x) * RAD2DEG + 90 + 360, 360);
    report.r = r;
    report.rd = lastr.value_or(r) - r;
    report.began = t.phase == touch::began;
    lastr = r;
  } else {
    report.ended = true;
    resetMotion();
  }
  if (fn) fn(report);
  return false;
}

void arcGesture::onDestroy() {
  if (ring) ring->destroy();
  gestureBase::onDestroy();
}

pinchGesture::pinchGesture(const Args& a)
    : gestureBase(a.host), minD(a.minD), leftMin(a.leftMin), fn(a.fn), debug(a.debug) {}

pinchGesture::reach pinchGesture::between() const {
  const point d = fingers[0].now - fingers[1].now;
  return {d.dot(d), std::atan2(d.y, d.x) * RAD2DEG};
}

bool pinchGesture::onDrag(touch& t) {
  if (t.phase == touch::began) return press(t);
  const auto f = std::find_if(fingers.begin(), fingers.end(), [&](auto& one) { return one.id == t.id; });
  if (f == fingers.end()) return false;
  return t.phase == touch::moved ? drag(*f, t.at()) : lift(t.id);
}

bool pinchGesture::press(const touch& t) {
  if (fingers.size() == 2) {
    Log::debug("# ignoring (already have 2 touches)");
    return false;
  }
  if (t.xStart < leftMin) return false;
  if (fingers.size() == 1 && fingers[0].id == t.id) return false;
  if (fingers.size() == 1 && (t.at() - fingers[0].start).length() > minD) {
    Log::debug("# ignoring: too far");
    return false;
  }
  finger f{t.id, t.at(), t.at(), {}};
  if (debug) f.marker = makeDisc({.radius = 40, .look = {.fill = color{1, 1, 1, .5f}}, .at = {.x = t.x, .y = t.y}});
  fingers.push_back(std::move(f));
  Log::debug("# Added touch! (#{})", fingers.size());
  if (fingers.size() < 2) return false;
  for (auto& one : fingers) setFocus(sheet, one.id);
  begin();
  return true;
}

void pinchGesture::begin() {
  const reach now = between();
  if (now.square < fingerWidth * fingerWidth) return;
  start = now;
  begun = true;
  if (fn) fn({.state = pinchReport::states::pinchstart, .rot = now.angle, .d = std::sqrt(now.square)});
}

bool pinchGesture::drag(finger& f, point to) {
  f.now = to;
  if (f.marker) f.marker->x = to.x, f.marker->y = to.y;
  if (fingers.size() < 2) return false;
  if (!start) {
    begin();
    return true;
  }
  const reach now = between();
  const double change = now.square - start->square;
  if (fn)
    fn({.state = pinchReport::states::pinch,
        .dd = std::copysign(std::sqrt(std::abs(change)), change),
        .drot = now.angle - start->angle,
        .rot = now.angle,
        .d = std::sqrt(now.square),
        .percent = now.square / start->square});
  return true;
}

bool pinchGesture::lift(int id) {
  start.reset();
  std::erase_if(fingers, [&](auto& f) {
    if (f.id == id && f.marker) f.marker->destroy();
    return f.id == id;
  });
  Log::debug("# Removing touch point");
  if (!begun || !fingers.empty()) return false;
  clearAll();
  if (fn) fn({.state = pinchReport::states::pinchdone});
  return true;
}

void pinchGesture::clearAll() {
  for (auto& f : fingers) {
    if (f.marker) f.marker->destroy();
    if (focusOf(f.id) == sheet) setFocus({}, f.id);
  }
  fingers.clear();
  start.reset();
  begun = false;
}

void pinchGesture::onDestroy() {
  clearAll();
  gestureBase::onDestroy();
}
