/*
 * Chooses a phase from the saved mark, the ownership of the first basket and the eggs in the
 * house. Each phase goes through begin(), which remembers it for the question mark to repeat and
 * sets the host's flags. Releasing the first popup leads from phase1 to phase2; the two later
 * phases are reached through onStart.
 */
#include "tutorial/lessons/thouse.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/modelhouse.h"
#include "places/house/housebasket.h"
#include "places/house/vhouse.h"
#include "tutorial/lessons/progress.h"

namespace {
constexpr int firstBasket = 2;
}

tHouse::tHouse(vHouse& h) : tBase(h), host(h) {}

void tHouse::onStart() {
  if (progress::of("tutHouse").empty()) return phase1();
  if (!host.basket(firstBasket).owns()) return phase2();
  if (host.house->eggs.empty())
    phase4();
  else
    phase3();
}

void tHouse::begin(const std::string& name, void (tHouse::*which)(), bool baskets) {
  enter(name);
  phase = which;
  host.senabled = true;
  host.benabled = baskets;
  host.emptyclick = false;
  if (which != &tHouse::phase1) APP->session.housetut = true;
}

void tHouse::phase1() {
  begin("phase1", &tHouse::phase1, false);
  openLargePopup(
      {.says = {"tutHouseTitle1", "tutHouseDesc1"}, .icon = "art/menus/house/nseggempty.png", .onRelease = [this] {
         progress::save("tutHouse", "adopt");
         phase2();
       }});
}

void tHouse::phase2() {
  begin("phase2", &tHouse::phase2, false);
  afterwards(800, [this] {
    // Asked again after the wait, so that a repeated phase2 does not add the basket twice.
    if (!host.basket(firstBasket).owns()) host.addNewBasket(firstBasket);
    host.benabled = true;
  });
  openSmallPopup({.says = {"tutHouseTitle2", "tutHouseDesc2"}});
}

void tHouse::phase3() {
  begin("phase3", &tHouse::phase3, true);
  openLargePopup({.says = {"tutHouseTitle3", "tutHouseDesc3"}});
}

void tHouse::phase4() {
  begin("phase4", &tHouse::phase4, true);
  // Coins are booked just when they fall short of the price, so repeating the phase gives none to
  // a player who can pay.
  if (host.house->coins < B.tutEggPrice) book([this] { host.house->adjustCoins({.coins = B.tutEggPrice}); });
  openSmallPopup({.says = {"tutHouseTitle4", "tutHouseDesc4"}});
}
