/*
 * Seats guests in free baskets and carries out what the player decides about them. The phantom
 * comes at the start or when a haunting begins, and goes when it ends; ghosts are seated once, by
 * the constructor. An answer to the revival popup books the egg's new state, makes it the
 * session's egg and loads another view.
 */
#include "places/house/haunting.h"
#include "app/app.h"
#include "app/textbox.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/events/places.h"
#include "data/events/seasons.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "screens/farewell/revival.h"
#include "seasons/hauntingevents.h"
#include "ui/popups.h"

namespace {

void revive(const std::shared_ptr<modelEgg>& egg, modelHouse& house, int basket) {
  book([&] {
    egg->house_id = house._id;
    egg->slot = basket;
    restoreLife(*egg);
    house.eggs.push_back(egg->_id);
    APP->manager->home.eggs[egg->_id] = egg;
    APP->manager->removeBuriedEggFromReviveList(egg->_id);
    egg->watch();
    // Posted last, so a hearer finds the egg already in the house and off the revive list.
    post(evtEggResurrected{egg});
  });
  APP->session.egg = egg;
  APP->loadView("vGame");
}

void bury(const std::shared_ptr<modelEgg>& egg) {
  book([&] {
    egg->status = eggstate::buried;
    egg->save();
    APP->manager->removeBuriedEggFromReviveList(egg->_id);
  });
  APP->session.egg = egg;
  APP->loadView("vDeadEgg", {}, {}, true);
}

/// Neither answer can be taken back, so none is called "cancel" or "ok": the back key only closes it.
popupLayout ghostPopup() {
  layoutPiece cross = popups::cancel(), tick = popups::ok();
  cross.name = "bury";
  tick.name = "revive";
  // The anchor takes the name that cross has at this moment, so the renaming above must come
  // first.
  tick.anchorX = anchor{standing::rightExternal, {cross.name}, 30};
  return {popups::background(), popups::title(), popups::body(), popups::icon(), popups::buttons({cross, tick})};
}

}  // namespace

// The order counts: the timer is set up before placePhantom asks whether a haunting runs, and the
// phantom is seated before the ghosts, which could otherwise take the last free basket.
haunting::haunting(const Args& a) : args(a) {
  if (HauntingEvents::canSetupHauntingEvent()) HauntingEvents::setupHauntingTimer(*args.house, true);
  placePhantom();
  placeGhosts();
  hear<evtHauntingStarted>([this] {
    Log::debug("Haunting event started: pick a basket to host the phantom egg");
    placePhantom();
  });
  hear<evtHauntingEnded>([this] {
    Log::debug("vHouse handling end of haunting event");
    for (auto& b : args.baskets) b->dismissPhantom();
  });
  if (ghost) after(1, [] { post(evtGhostInHouse{}); });
}

bool haunting::runs() const { return HauntingEvents::isHauntingEventActive(*args.house); }

void haunting::decline() {
  // The phantom is not sent away here but in the evtHauntingEnded handler above.
  if (runs()) HauntingEvents::endHauntingEvent(*args.house, false);
}

std::shared_ptr<houseBasket> haunting::freeBasket() const {
  for (auto& b : args.baskets)
    if (b->guest() == houseBasket::guests::nobody) return b;
  return nullptr;
}

// A haunting may start when the phantom is already seated, so a basket that hosts it ends the
// search. With no basket free, nobody is seated.
void haunting::placePhantom() {
  const auto hosts = [](auto& b) { return b->guest() == houseBasket::guests::phantom; };
  if (!runs() || std::any_of(args.baskets.begin(), args.baskets.end(), hosts)) return;
  for (auto& b : args.baskets) {
    Log::debug("populateBasketsSpecial: pick a basket to host the phantom egg");
    if (b->guest() == houseBasket::guests::nobody) return b->seatPhantom();
  }
}

/// Who died last comes first.
void haunting::placeGhosts() {
  auto dead = APP->manager->revivableEggs;
  // With five dead eggs and two free baskets, the two with the latest update get them. The sorting
  // works on a copy, so the manager's list keeps its order.
  std::stable_sort(dead.begin(), dead.end(), [](auto& a, auto& b) { return a->updated > b->updated; });
  for (auto& egg : dead) {
    const auto b = freeBasket();
    if (!b) return;
    const auto picture = b->seatGhost(egg);
    // A greater y counts as nearer. Of baskets at 300, 420 and 380, the ghost at 420 is kept; its
    // parent is the basket that seatGhost added it to.
    if (!ghost || b->y > ghost->parent()->y) ghost = picture;
  }
}

void haunting::offerRevival(const houseBasket& b) {
  const auto egg = b.data();
  const std::string name = escapeMarkup(egg->name);
  // The names are those given in ghostPopup, which is how these actions find their buttons.
  const layoutPiece answers{.name = "buttons",
                            .children = {{.name = "bury", .onRelease = [egg] { bury(egg); }},
                                         {.name = "revive", .onRelease = [egg, house = args.house, n = b.index] {
                                            revive(egg, *house, n);
                                          }}}};
  openPopup(ghostPopup(), {.title = L("TumbkinResurrection_and_t"),
                           .body = fill(L("TumbkinGhostRevival_and_d"), {name, name, name}),
                           .icon = "art/iap/ghost.png",
                           .more = {answers}});
}
