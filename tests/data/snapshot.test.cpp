#include "data/snapshot.h"
#include "household.h"

TEST_CASE("A house arrives at another player's as it was sent") {
  household h;
  const auto bo = h.adopt("Bö 🥚", 4, "fire", "enchanted");
  bo->visuals = {std::make_shared<VisualEntry>(VisualEntry{"htcrown", 3, -4, 15, 1.5, true})};
  bo->dirts[2] = std::make_shared<DirtEntry>(DirtEntry{.frame = 5, .x = 10, .y = 20, .rotation = 30, .tier = 2});
  bo->at(eggstat::food).value = 1234;
  auto& castle = h.house("enchanted");
  castle.gildBasket(4);
  castle.coins = 77;
  castle.eggs.push_back("later");  // only a later version of the game can read it
  castle.addBackyard();
  castle.addCritter(makeCritterData({.id = "moonstonenerdy", .egg_id = "c", .yard = 2, .slot = 3, .x = 8}));

  const json sent = ownSnapshots();
  CHECK(castle.eggs.size() == 2);
  REQUIRE(h.manager().enterVisitMode({{"sharedData", {{"houses", sent}}}}));
  auto& seen = h.house("enchanted");
  CHECK(seen._id == castle._id);
  CHECK(seen.coins == 0);
  CHECK(seen.isBasketGilded(4));
  CHECK(seen.backyard.at(0).critters.empty());
  const auto& critter = *seen.backyard.at(1).critters.at(0);
  CHECK((critter.id == "moonstonenerdy" && critter.slot == 3 && critter.offset.x == 8 && critter.rewarded));
  const auto egg = seen.getEggInBasket(4);
  REQUIRE((egg && egg != bo));
  for (auto key : {"name", "eggtype", "food", "hp", "visuals", "dirts"}) CHECK(egg->tree()[key] == bo->tree()[key]);

  seen.goldenBaskets.clear();
  CHECK(ownSnapshots() == sent);
}

TEST_CASE("Records that make no sense are left out of a visit") {
  household h;
  const json reply = json::parse(R"({"UN": "A\u0000l\n", "sharedData": {"houses": [
    {"_id": "../up", "housetype": 1}, {"_id": "aaaaa", "housetype": 4}, "house",
    {"_id": "b!_-b", "housetype": 1, "goldenBaskets": [2, 2, 9], "backyard": [[{"slot": 1, "type": 24, "perst": 1}]],
     "eggs": [{"_id": "a", "slot": 7, "eggtype": 2}, {"_id": "b", "slot": 1, "eggtype": 0},
              {"_id": "c", "slot": 1, "eggtype": 2, "hp": -5, "food": 1e99, "visuals": [[99999], 6, [6, "x"]]},
              {"_id": "d", "slot": 1, "eggtype": 2}, {"_id": "c", "slot": 2, "eggtype": 2}]},
    {"_id": "ccccc", "housetype": 1}]}})");
  REQUIRE(h.manager().enterVisitMode(reply));
  CHECK(h.manager().visit->UN == "Al");
  CHECK(h.manager().shown().housenames == std::vector<std::string>{"b!_-b"});
  CHECK(h.house().eggs == std::vector<std::string>{"c"});
  CHECK(h.house().goldenBaskets == std::vector{2});
  CHECK(h.house().backyard.at(0).critters.empty());
  const auto egg = h.manager().getEgg("c");
  CHECK(egg->name == "???");
  CHECK_FALSE(egg->isDead());
  CHECK(egg->at(eggstat::food).value == egg->spec(eggstat::food).max);
  CHECK(egg->visuals.size() == 1);

  CHECK_FALSE(h.manager().enterVisitMode({{"UN", "Cy"}, {"sharedData", {{"houses", {1, 2}}}}}));
  CHECK(h.manager().visit->UN == "Al");
}
