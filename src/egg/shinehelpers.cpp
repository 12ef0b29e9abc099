/*
 * Builds a shell's highlight once and then moves it by the filtered tilt. The constructor lays
 * down one additive shine and, for a sparkly type, ten hidden glints; shineUpdate shifts the whole
 * group from its resting place and plays glints while the tilt changes.
 */
#include "egg/shinehelpers.h"
#include "data/eggbody.h"
#include "egg/accel.h"
#include "egg/eggshell.h"
#include "stage/clock.h"

using namespace stage;

namespace {
constexpr double middle = 245;
constexpr int nothing = 0;  // a frame that shows nothing
}  // namespace

gloss::gloss(const ShineSpec& spec, const place& at) : group({.at = at}), rest{at.x, at.y} {
  shine = add<sprite>({.file = "art/particles/shine.png", .at = {.y = middle, .alpha = spec.opacity}});
  shine->blend = blending::add;
  if (!spec.sparkly) return;
  const sequence flash{
      .name = "sparkle", .frames = {nothing, 1, 2, 3, 4, 4, 4, 4, 3, 2, 1, nothing}, .time = 500, .loops = 1};
  for (int i = 0; i < 10; ++i) {
    // The glints run from x -202 to 202 and y 100 to 390, pushed 80 up and down in turn: the first
    // lands near y 20.
    const point p = point{404. / 9 * i - 202, 100 + 290. / 9 * i + (i % 2 ? 80 : -80)} + scatter(10);
    sparkle.push_back(add<sprite>({.file = "art/particles/sparkleA1.png",
                                   .frame = nothing,
                                   .sequences = {flash},
                                   .at = {.x = p.x, .y = p.y, .scale = .4, .alpha = 0}}));
  }
}

std::shared_ptr<gloss> shineInit(const ShineSpec& spec, const place& at) { return makeFrom<gloss>(spec, at); }

void shineUpdate(gloss& g, const accel& tilt) {
  // An ax of a third of maxr gives a shift of 245. It is measured from rest, so calls don't add
  // up.
  const double d = middle / tilt.maxr * tilt.ax * 3;
  g.x = g.rest.x - d;
  g.y = g.rest.y + d;
  // Upright gives 1.2 and an ax of 6 gives .2; the floor keeps a stronger tilt from turning the
  // scale negative.
  g.shine->setScale(std::clamp(1.2 - tilt.ax * tilt.ax / 36, .1, 1.2));
  g.shine->rotation = std::clamp(6 - tilt.ax, 0., 12.);
  const bool moving = std::abs(tilt.lastax - tilt.ax) > .1;
  for (auto& glint : g.sparkle) {
    if (!moving) {
      glint->alpha = 0;
    } else if (stage::random().chance(.1)) {
      glint->alpha = .75;
      glint->play("sparkle");
    }
  }
}
