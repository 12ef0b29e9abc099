/*
 * Starts one Z at a random spot by the figure, converted into the target group's coordinates, and
 * lets it rise, grow and fade.
 */
#include "egg/sleepz.h"
#include "egg/tumbkinactor.h"
#include "stage/clock.h"

void riseZ(group& into, const tumbkinactor& from, double scale) {
  const auto any = [scale](int low, int high) { return scale * static_cast<double>(stage::random().whole(low, high)); };
  const point at = into.toLocal(from.bodyui->toContent({any(150, 250), any(100, 160)}));
  const auto z =
      into.add<image>({.file = "art/microgames/sleepz.png", .at = {.x = at.x, .y = at.y, .scale = .3 * scale}});
  z->touchable = false;
  // The fade ends 300 ms before the rise does, so the Z is invisible when it is destroyed.
  z->move(*z, {.alpha = 0, .time = 1200, .ease = ease::inCubic});
  z->move(
      *z,
      {.x = at.x + any(100, 200), .y = at.y - 150 * scale, .scale = scale, .time = 1500, .onComplete = [it = z.get()] {
         it->destroy();
       }});
}
