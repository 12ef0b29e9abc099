/*
 * A repeating timer takes bites from the picture with one mask after another until the food is
 * gone.
 */
#include "care/rooms/foodeat.h"
#include "stage/clock.h"
#include "stage/image.h"

foodeat::foodeat(const Args& a) : qvSpriteBase(a.at), args(a), step(a.time < 500 ? 3 : a.time < 1000 ? 2 : 1) {
  food = ui->add<group>({});
  food->add<image>({.file = a.img});
  // A time of 2000 gives step 1 and a tick every 200 ms: ten bites, then an eleventh tick that
  // removes the food.
  biting = every(a.time * step / 10, [this] { bite(); });
}

void foodeat::bite() {
  eaten += step;
  if (eaten > 10) {
    biting.cancel();
    food->removeMask();
    food->visible = false;
    dead = true;
    return;
  }
  const double scale = std::max(food->width(), food->height()) / 64 / 2;
  food->setMask({.file = "art/eggmain/eatmask" + std::to_string(eaten) + ".png", .xScale = scale, .yScale = scale});
  food->rotation = static_cast<double>(stage::random().whole(-30, 30));
  if (args.adjustAll) args.adjustAll(args.effect, step / 10.);
}
