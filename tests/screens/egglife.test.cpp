#include "../fulldisk.h"
#include "../game/running.h"
#include "badges/addonachievementtracker.h"
#include "data/events/screens.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "screens/adoption/vadoption.h"
#include "screens/encyclopedia/creaturepage.h"
#include "screens/encyclopedia/encitem.h"
#include "screens/farewell/revival.h"
#include "screens/workshop/eraseuserdata.h"
#include "screens/workshop/imgsplash.h"
#include "seasons/hauntingevents.h"

namespace {

struct atHome : running {
  std::shared_ptr<modelHouse> house = APP->session.house = APP->manager->getHouseByType("standard");
  atHome() { house->baskets = {2, 5}; }
};

}  // namespace

TEST_CASE("Times and difficulties as the pages write them") {
  running game;
  for (auto [seconds, text] :
       {std::pair{-5, "0"}, {0, "0"}, {45, "45S"}, {90, "1M 30S"}, {5400, "1H 30M"}, {262800, "3D 01H"}})
    CHECK(getHatchTime(seconds) == text);
  for (auto [seconds, text] : {std::pair{0, ""}, {1800, "30m"}, {259200, "3d"}, {129600, "1d12h"}, {90061, "1d1h1m1s"}})
    CHECK(durationToString(seconds) == text);
  for (auto [minutes, text] : {std::pair{-3., "0 min"}, {59.9, "59 min"}, {61.5, "1 hr 1 min"}, {480., "8 hr 0 min"}})
    CHECK(minutesText(minutes) == text);
  using enum mark;
  CHECK(difficultyMarks(2.7) == std::vector{full, full, half, empty});
  CHECK(difficultyMarks(1.4) == std::vector{full, empty, empty, empty});
}

TEST_CASE("An adopted egg takes the last free basket, and the next one finds none and costs nothing") {
  atHome h;
  APP->session.basketid = 5;
  CHECK(adopt(singleOffer("normal"), "Bo")->slot == 5);
  CHECK(adopt(singleOffer("golden"), "Mia")->slot == 2);
  const auto coins = h.house->coins;
  CHECK_FALSE(adopt(singleOffer("normal"), "Pip"));
  CHECK(h.house->coins == coins);
  CHECK(h.user().totaleggs == 2);
}

TEST_CASE("An adoption that can't be saved gives everything back") {
  atHome h;
  h.house->coins = 0, h.user().coins = 7;
  h.user().more["weight"] = std::string(9000, 'x');
  {
    const fullDisk disk(8000);
    CHECK_FALSE(adopt(singleOffer("golden"), "Bo"));
  }
  h.restart(1);
  const auto house = APP->manager->getHouseByType("standard");
  CHECK(house->coins == 0);
  CHECK(h.user().coins == 7);
  CHECK(h.user().totaleggs == 0);
  CHECK(house->goldenBaskets.empty());
  CHECK(APP->manager->eggs().empty());
}

TEST_CASE("A badge counts again when the adoption that finished it can't be saved") {
  atHome h;
  h.user().sess("tutAll", "done");  // badges count
  h.house = APP->session.house = APP->manager->getHouseByType("haunted");
  h.house->baskets = {1};
  h.user().more["weight"] = std::string(9000, 'x');
  const eggOffer phantom{"phantom"};
  const auto note = [&h](auto& egg) { post(evtEggAdopted{h.house, egg, "phantom", true}); };
  {
    const fullDisk disk(8000);
    CHECK_FALSE(adopt(phantom, "Bo", note));
  }
  CHECK_FALSE(APP->achievements->isBadgeComplete("darkencounter"));
  REQUIRE(adopt(phantom, "Bo", note));
  CHECK(APP->achievements->isBadgeComplete("darkencounter"));
}

TEST_CASE("The carousel holds the tutorial's egg in the first play, and the phantom is free only while it haunts") {
  atHome h;
  const auto open = [&](const adoptionWish& wish) {
    APP->gotoView("vAdoption", {.more = wish});
    h.pass(400);
    return std::dynamic_pointer_cast<vAdoption>(APP->currentView)->centredType();
  };
  APP->session.house = APP->manager->getHouseByType("haunted");
  HauntingEvents::startHauntingNow();
  CHECK(open({.eggToBuy = "phantom"}) == "phantom");
  CHECK(singleOffer("phantom").cost == 0);
  HauntingEvents::endHauntingEvent(*APP->session.house, false, true);
  CHECK(singleOffer("phantom").cost == 290000);

  APP->session.housetut = true;
  CHECK(open({}) == "tutorial");
  CHECK_FALSE(APP->session.singleEggBuyMode);
}

TEST_CASE("Which dead egg may come back") {
  running game;
  const auto fateIn = [](const char* type, const char* house, int potions) {
    const auto egg = stage::make<modelEgg>({.eggtype = type, .house_id = generateHouseID(house), .noSave = true});
    return fateOf(*egg, potions);
  };
  CHECK(fateIn("spring", "haunted", 0) == fate::freeRevival);
  CHECK(fateIn("fire", "haunted", 3) == fate::death);
  CHECK(fateIn("fire", "enchanted", 1) == fate::potionRevival);
}

TEST_CASE("Erasing the player's data leads a new player to the title") {
  atHome h;
  REQUIRE(adopt(singleOffer("golden"), "Bo"));
  const std::string before = h.user()._id;
  APP->gotoView("vEncyclopedia");
  h.pass(100);
  eraseUserData();
  h.pass(200);
  CHECK(APP->session.user == APP->manager->currentuser);
  CHECK(APP->session.user->_id != before);
  CHECK(APP->manager->eggs().empty());
  CHECK(APP->history.newest() == "vTitle");
}

TEST_CASE("Splash pictures stay for their time, one after the other, and lead to the title") {
  const auto splash = [](splashWish wish) { return splashView{"imgSplash", {.more = wish}}; };
  running game(
      {.language = "en", .splash = {splash({.img = "art/coin.png", .delay = 1000}), splash({.img = "art/coin.png"})}});
  const auto first = APP->currentView;
  game.pass(1200);
  CHECK(APP->currentView != first);
  game.pass(2000);
  CHECK(APP->history.newest() == "imgSplash");
  game.pass(700);
  CHECK(APP->history.newest() == "vTitle");
}
