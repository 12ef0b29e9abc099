#include "places/nhood/festivities.h"
#include "app/app.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "places/nhood/slot.h"
#include "seasons/buttoncandybowl.h"
#include "seasons/buttonmailbox.h"
#include "seasons/dancingeggoverlay.h"
#include "seasons/holidays.h"

namespace {

constexpr double lawn = nhood::radius - 180;

place on(nhoodSlot& slot, const std::string& name) {
  return {.parent = std::static_pointer_cast<group>(slot.self()), .id = name + std::to_string(slot.number)};
}

void put(node& n, double degrees, double radius) {
  const point p = nhood::onWheel(degrees, radius);
  n.x = p.x, n.y = p.y;
}

void blink(node& n) {
  const auto again = [&n] { blink(n); };
  n.move(n, {.alpha = 0, .time = 600, .ease = ease::inCubic});
  n.move(n, {.alpha = 1, .time = 600, .delay = 600, .ease = ease::outCubic, .onComplete = again});
}

}  // namespace

nhoodFestivities::nhoodFestivities(const Args& a)
    : group(a), halloween(isHolidayEventActive("halloween")), valentinesDay(isHolidayEventActive("valentinesDay")) {
  if (APP->session.visiting)
    firstKnock = std::exchange(APP->session.user->wyndholm.more["goneTrickOrTreating"], true) != true;
}

void nhoodFestivities::decorate(nhoodSlot& slot) {
  if (!slot.lot.house || !(halloween || valentinesDay)) return;
  if (!gamelayer) setUp();
  if (halloween)
    addCandyBowl(slot);
  else if (slot.lot.house->state == "normal")
    addMailbox(slot);
}

void nhoodFestivities::setUp() {
  const place here{.parent = std::static_pointer_cast<group>(self())};
  gamelayer = make<qv2DLayer>({.at = here, .timek = 2.5, .order = flatParticlesInFront});
  eachFrame([this] { gamelayer->update(); });
  if (halloween && APP->session.visiting) dancingEggs = make<DancingEggOverlay>({.at = here});
}

void nhoodFestivities::addCandyBowl(nhoodSlot& slot) {
  const auto bowl = make<ButtonCandyBowl>({.housename = slot.lot.house->housetype,
                                           .gamelayer = gamelayer,
                                           .dancingEggs = dancingEggs,
                                           .at = on(slot, "bowl")});
  const double radius = lawn + .6 * bowl->icon->height();
  put(*bowl->ui, -4.5, radius);
  if (!firstKnock) return;
  bowl->prompt = slot.add<image>({.file = "art/menus/cursor.png", .at = {.scale = .5}});
  put(*bowl->prompt, -4, radius - bowl->prompt->boundsInParent().height() / 2);
  blink(*bowl->prompt);
}

void nhoodFestivities::addMailbox(nhoodSlot& slot) {
  const auto mailbox =
      make<ButtonMailbox>({.housename = slot.lot.house->housetype, .gamelayer = gamelayer, .at = on(slot, "mailbox")});
  put(*mailbox->ui, -5.75, lawn + .75 * mailbox->icon->height());
}
