/*
 * Moves the hand round a circle or along a line. Both motions pass through `begin`, which drops
 * the running motion along with its callback, and both end in `stop`, which hands the callback on.
 */
#include "tutorial/lessons/finger.h"
#include "app/app.h"
#include "stage/image.h"

namespace {
constexpr int trackPoints = 90;
}  // namespace

finger::finger(const Args& a)
    : qvSpriteBase(a.at), hand(ui->add<image>({.file = "art/menus/cursor.png"})), autod(a.autod) {
  ui->touchable = false;
  if (a.flipped) flip();
}

void finger::flip() { hand->xScale = -hand->xScale; }

void finger::begin(bool flipped, std::function<void()> then) {
  ticking.cancel();
  moving.cancel();
  if (flipped) flip();
  fn = std::move(then);
}

void finger::circle(circling c) {
  begin(c.flipped, c.fn);
  const auto step = [this, c, began = APP->gtime] {
    // With 90 points a lap of 1000, time 500 gives point 46, or 184 degrees past `start`. A `loop`
    // of 2 ends at point 270; without end, `last` stays one ahead.
    const int due = 1 + static_cast<int>((APP->gtime - began) / c.time * trackPoints);
    const int last = c.loop < 0 ? due + 1 : (c.loop + 1) * trackPoints;
    const double angle = (c.start + 360. * std::min(due, last) / trackPoints) * DEG2RAD;
    put(c.centre + point{std::cos(angle), std::sin(angle)} * c.radius);
    if (due >= last) stop();
  };
  ticking = eachFrame(step);
  step();
}

void finger::travel(travelling t) {
  begin(t.flipped, t.fn);
  put(t.from);
  moving =
      move(*hand, {.x = t.to.x, .y = t.to.y, .time = t.time, .delay = t.delay, .onComplete = [this, hold = t.hold] {
                     if (hold)
                       ticking = after(*hold, [this] { stop(); });
                     else
                       stop();
                   }});
}

void finger::stop() {
  ticking.cancel();
  moving.cancel();
  // Emptied first, so a second stop calls nothing. APP keeps the delayed call, as the hand may go
  // in the next line.
  if (auto then = std::exchange(fn, nullptr); then && !destroyed()) APP->after(1, std::move(then));
  if (autod) destroy();
}
