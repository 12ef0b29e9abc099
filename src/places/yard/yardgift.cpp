#include "places/yard/yardgift.h"
#include "app/app.h"
#include "data/critterdata.h"
#include "data/dbtable.h"
#include "framework/appsize.h"
#include "items/itembase.h"
#include "stage/clock.h"
#include "stage/image.h"

bool yardGift::shows(const critterGift& gift) { return gift.coins > 0 || loadDatabaseForId(gift.item); }

yardGift::yardGift(const Args& a) : group({.at = a.at}), coins(a.gift.coins > 0), ground(a.giver.bottom) {
  double high = 0;
  if (coins) {
    high = add<image>({.file = "art/menus/bank/b1.png"})->height();
    setScale(.8);
  } else {
    add<image>({.file = "art/menus/itemglow.png"});
    const auto icon = ItemBase(loadDatabaseForId(a.gift.item)).getIcon({.loose = true});
    icon->setScale(160 / std::max({1., icon->width(), icon->height()}));
    insert(icon);
    high = icon->boundsInParent().height();
    setScale(.6);
  }
  x = a.giver.right - width() * xScale / 2;
  y = a.giver.top - .4 * high * yScale;  // it floats just above the giver's head
  const auto rd = static_cast<double>(stage::random().whole(1, 500));
  const auto wd = static_cast<double>(stage::random().whole(-12, 12));
  bobbing = eachFrame([=, this, oy = y] { y = oy + 12 * std::sin((APP->time + rd) / (200 + wd)); });
  move(*this, {.alpha = 0, .time = 200, .from = true});
}

void yardGift::flyOff() {
  bobbing.cancel();
  touchable = false;
  const box all = AS::screen();
  const point away =
      parent()->toLocal({coins ? all.right + width() / 2 : all.left - width() / 2, all.top - height() / 2});
  move(*this, {.scale = 1, .time = 200});
  move(*this, {.x = x - width() / 4, .time = 400});
  move(*this, {.y = ground, .time = 400, .ease = ease::outBounce});
  move(*this,
       {.x = away.x, .y = away.y, .scale = .001, .time = 400, .delay = 600, .onComplete = [this] { destroy(); }});
}
