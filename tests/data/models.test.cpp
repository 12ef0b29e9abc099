#include "data/events/records.h"
#include "household.h"

namespace fs = std::filesystem;

TEST_CASE("A record keeps what it does not know, and its own values where a field is of the wrong kind") {
  household h;
  const auto egg = h.adopt("Bo", 1);
  json tree = egg->tree();
  tree["feedCount"] = 7;
  tree["hp"] = "much";
  tree["slot"] = 1e300;
  tree["person"] = json::array();
  tree["visuals"] = {{"htwitch", 10, -20.5, 5}, {"iNormal", 0, 0, 0, 1, true}, 12};
  tree["dirts"] = {{"zone2", {26, 1, 2, 3, 1, "dirt", 4}}, {"d", true}};
  egg->setTree(tree);

  CHECK(egg->hp == 10000);
  CHECK(egg->slot == 1);
  CHECK(egg->person.empty());
  REQUIRE(egg->visuals.size() == 2);
  CHECK(egg->visuals[0]->y == -20.5);
  CHECK(egg->visuals[1]->face);
  CHECK_FALSE(egg->dirts[0]);
  CHECK(egg->dirts[1]->tier == 4);

  egg->save();
  const auto again = h.manager().loadEgg(egg->_id);
  CHECK(again->more["feedCount"] == 7);
  CHECK(again->tree()["dirts"]["zone2"] == tree["dirts"]["zone2"]);
}

TEST_CASE("Every change is saved without being announced, and again after a disk that refused") {
  household h;
  const auto stored = [&](const modelBase& m) { return readSave({m.modelname, m._id}).record; };
  h.user().critterReleased("none");
  h.house().unlockItem("fdapple");
  --h.user().perfectEggMeds;
  h.user().useTicket();
  h.manager().saveAll();
  CHECK(stored(h.user())["perfectEggMeds"] == 2);
  CHECK(stored(h.user())["wyndholm"]["tickets"] == 4);
  CHECK(stored(h.house())["unlocked"]["fdapple"] == true);

  const auto inTheWay = h.folders.base / "unplugged";
  fs::rename(h.folders.documents(), inTheWay);
  h.house().coins = 5;
  CHECK_FALSE(h.manager().saveAll());
  fs::rename(inTheWay, h.folders.documents());
  CHECK(stored(h.house())["coins"] == 20000);
  CHECK(h.manager().saveAll());
  CHECK(stored(h.house())["coins"] == 5);

  const auto before = stored(h.house());
  stage::clock::shift(60);
  h.manager().saveAll();
  CHECK(stored(h.house())["updated"] == before["updated"]);
}

TEST_CASE("Records of earlier versions come up to date") {
  household h;
  const double now = wallTime();

  writeSave({"egg", "old01"}, {{"_id", "old01"},
                               {"version", 1002},
                               {"house_id", "h"},
                               {"stats", {{"name", "Methuselah"}, {"status", "idle"}, {"eggtype", "fire"}}}});
  const auto oldest = h.manager().loadEgg("old01");
  CHECK(oldest->name == "Methuselah");
  CHECK(oldest->eggtype == "fire");
  CHECK(oldest->created == 0);
  CHECK(oldest->sweettick == now);  // or it would be paid for fifty years

  writeSave({"egg", "old02"}, {{"_id", "old02"},
                               {"version", 1005},
                               {"eggtype", "normal"},
                               {"status", "sleeping"},
                               {"sleepupdate", 5},
                               {"sweettick", 7},
                               {"cleanupdate", 8},
                               {"food", 42},
                               {"immortal", true}});
  const auto slept = h.manager().loadEgg("old02");
  CHECK(slept->status == eggstate::idle);
  CHECK(slept->sleepupdate == now);
  CHECK(slept->sweettick == 7);
  CHECK(slept->cleanupdate == 8);
  CHECK(slept->at(eggstat::food).value == 42);
  CHECK_FALSE(slept->tree().contains("immortal"));

  writeSave({"egg", "old03"}, {{"version", 1004}, {"eggtype", "normal"}, {"foodupdate", 8}});
  CHECK(h.manager().loadEgg("old03")->foodupdate == now);  // or it would starve at once

  const double due = 1000 + findBody("normal")->hatchtime;
  const struct {
    int version;
    const char* status;
    double updated;
    bool marked;
  } ends[] = {{1006, "dead", due + 1, true},
              {1006, "dead", due - 1, false},
              {1006, "idle", due + 1, false},
              {1007, "dead", due + 1, false}};
  for (auto& e : ends) {
    writeSave({"egg", "end"},
              {{"version", e.version}, {"status", e.status}, {"created", 1000}, {"updated", e.updated}});
    const auto egg = stage::make<modelEgg>({._id = "end"});
    REQUIRE(egg->load() == modelBase::found::good);
    CHECK(egg->more.contains("reanimatedzombie") == e.marked);
  }

  const auto house = [&](json record) {
    writeSave({"house", "house"}, record);
    auto m = stage::make<modelHouse>({._id = "house"});
    REQUIRE(m->load() == modelBase::found::good);
    return m;
  };
  CHECK(house({{"version", 1000}, {"coins", 12.9}, {"baskets", {1}}, {"critters", {1, 2}}})->tree()["backyard"] ==
        json(modelHouse::yardMax, json::parse(R"({"critters":[]})")));
  const auto single = house({{"version", 1003},
                             {"housetype", "single"},
                             {"coins", 12.9},
                             {"goldenBaskets", {3}},
                             {"backyard", {{"critters", {{{"id", "cloudcute"}, {"egg_id", "e"}}}}}}});
  CHECK(single->housetype == "standard");
  CHECK(single->coins == 12);
  CHECK(single->isBasketGilded(3));
  CHECK(single->findCritter("e")->yard == 1);

  bool special = false;
  APP->hear<TumbkinSpecial>([&](auto& e) { special |= e.detectedFileVersion == 1011; });
  writeSave({"user", "old"}, {{"version", 1006},
                              {"houses", {"a"}},
                              {"lifePotions", 9},
                              {"instahatches", 2},
                              {"wyndholm", {{"tickets", 99}, {"giftHouse", "haunted"}}}});
  auto user = stage::make<modelUser>({._id = "old"});
  REQUIRE(user->load() == modelBase::found::good);
  CHECK(special);
  CHECK(user->coins == B.version140UsReward);
  CHECK(user->lifePotions == 9);
  CHECK(user->instahatches == 2);
  CHECK(user->wyndholm.tickets == 5);
  CHECK(user->defaultHouse == "standard");
  CHECK(user->sess("bank") == true);

  writeSave({"user", "later"}, {{"version", 1014}, {"wyndholm", {{"tickets", 2}, {"giftHouse", "haunted"}}}});
  user = stage::make<modelUser>({._id = "later"});
  REQUIRE(user->load() == modelBase::found::good);
  CHECK(user->wyndholm.tickets == 2);
  CHECK(user->defaultHouse == "haunted");
}

TEST_CASE("Coins: factors on gains, the purse pays what the house can't") {
  household h;
  modelHouse& house = h.house();
  std::vector<std::int64_t> shown, earned;
  APP->hear<coinupdate>([&](auto& e) { shown.push_back(e.delta.value_or(0)); });
  APP->hear<evtCoinsEarned>([&](auto& e) { earned.push_back(e.numCoins); });

  house.coins = 0;
  house.coinMultiplier = 2;
  house.gildBasket(3);
  house.adjustCoins({.coins = 100, .basketId = 3});
  CHECK(house.coins == 200 * B.GOLDEN_BASKET_COIN_MULTIPLIER);
  house.adjustCoins({.coins = 10, .basketId = 1, .noevent = true});
  CHECK(earned == std::vector<std::int64_t>{400, 20});
  CHECK(shown == std::vector<std::int64_t>{400});

  shown.clear();
  house.coins = 120;
  h.user().coins = 1000;
  CHECK(house.adjustCoins({.coins = -300}) == 0);
  CHECK(h.user().coins == 820);
  CHECK(shown == std::vector<std::int64_t>{-180, -120});
  house.adjustCoins({.coins = -5000});
  CHECK(h.user().coins == 0);
}

TEST_CASE("Stacks of items fold their uses into pieces, and go when they are used up") {
  household h;
  modelHouse& house = h.house();
  CHECK_FALSE(house.adjustItem("nothing", {.count = 1}));
  CHECK_FALSE(house.adjustItem("clleaf", {.count = -1}));

  const auto leaf = house.adjustItem("clleaf", {.table = "hygene", .count = 1, .uses = 0});
  CHECK(leaf->uses == 3);
  house.adjustItem("clleaf", {.count = 1, .uses = 0});
  CHECK(leaf->count == 2);
  CHECK(leaf->uses == 3);
  house.adjustItem("clleaf", {.uses = 4});
  CHECK(leaf->count == 4);
  CHECK(leaf->uses == 1);
  house.adjustItem("clleaf", {.uses = 5});
  CHECK((leaf->count == 5 && leaf->uses == 3));  // no piece is empty
  CHECK_FALSE(house.adjustItem("clleaf", {.count = -5}));
  CHECK_FALSE(house.hasItem("clleaf"));

  for (int n : {1, 2}) {
    const auto apple = house.adjustItem("fdapple", {.count = 1, .uses = 1});
    CHECK(apple->count == n);
    CHECK(apple->uses == 1);
  }
}

TEST_CASE("A house gives its first items once, whatever is saved and read in between") {
  household h;
  h.restart();
  h.house("enchanted").checkGiftInventoryItems();
  REQUIRE(h.house("enchanted").hasItem("fdapple"));
  const int given = h.house("enchanted").getItem("fdapple")->count;
  h.restart();
  h.house("enchanted").checkGiftInventoryItems();
  CHECK(h.house("enchanted").getItem("fdapple")->count == given);
}

TEST_CASE("Visit tickets come back with time") {
  household h;
  const double now = wallTime(), R = B.ticketRegenTime;
  struct {
    int tickets;
    double next;
    bool spent;
    int left;
    double then;
  } const cases[] = {
      {5, 0, true, 4, now + R},          {0, now - 3 * R, true, 3, now + R},     // four have come back
      {0, now + 10, false, 0, now + 10}, {0, now + 900 * R, false, 0, now + R},  // the clock was set back
      {0, -1e300, true, 4, now + R},     {7, 0, true, 6, now + R},
  };
  auto& w = h.user().wyndholm;
  for (auto& c : cases) {
    CAPTURE(c.tickets);
    w.tickets = c.tickets;
    w.nextTicketTime = c.next;
    CHECK(h.user().useTicket() == c.spent);
    CHECK(w.tickets == c.left);
    CHECK(w.nextTicketTime == c.then);
  }
  h.user().refundTicket();
  CHECK(w.tickets == 7);
  w.tickets = 4;
  h.user().refundTicket();
  h.user().refreshTickets(now);
  CHECK(w.tickets == 5);
}

TEST_CASE("Waking moves an egg's needs by the time it slept") {
  household h;
  const auto egg = h.adopt("Bo", 1);
  egg->idle();
  const double food = egg->foodupdate;
  egg->sleep();
  stage::clock::shift(7200);
  bool forced = false;
  APP->hear<evtEggAwakened>([&](auto& e) { forced = e.forced; });
  egg->idle();
  CHECK(forced);
  CHECK(egg->foodupdate == food + 7200);
  CHECK(egg->energyupdate == wallTime());  // longer than one interval of its own

  egg->created = wallTime() - egg->bodydata().hatchtime + 600;
  CHECK(egg->applyItem({.hatchTime = -3600}));
  CHECK(egg->hatchTime() == wallTime());
  stage::clock::shift(1);
  CHECK_FALSE(egg->applyItem({.hatchTime = -3600}));

  CHECK(egg->getPersonality() == "normal");
  egg->applyItem({.person = {{"nerdy", 5}}});
  CHECK(egg->kind() == "normalnerdy");
  egg->applyItem({.person = {{"nerdy", 9}}}, {.remove = true});
  CHECK(egg->person["nerdy"] == 0);
}
