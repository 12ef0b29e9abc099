#include <doctest/doctest.h>
#include "../freshfolders.h"
#include "data/old/eggstats.h"
#include "data/old/itemmanager.h"
#include "data/old/libdata.h"
#include "data/old/mnnursery.h"
#include "data/old/teststoredat.h"
#include "data/old/usersession.h"
#include "framework/log.h"

TEST_CASE("The first design's data still hold together") {
  const freshFolders here{SOURCE_FOLDER "/assets"};
  eggstats stats;
  stats.adjustAll({.shell = 2, .hp = 1, .clean = 5}, 3);
  CHECK(stats.get().shell == 12);
  CHECK(stats.get().hp == 13);
  CHECK(stats.get().clean == 4);
  stats.setAll({.hp = -3, .food = -9});
  CHECK(stats.get().hp == 0);
  CHECK(stats.get().food == -4);
  std::vector<double> dirt;
  stats.setGEgg([&](double clean) { dirt.push_back(clean); });
  stats.setMeters({.hp = [](double, double hp) { return hp + 1; }});
  for (int i = 0; i < 2; ++i) stats.update();  // the second time nothing is new
  CHECK(stats.get().hp == 1);
  stats.adjustHP(1);
  stats.update();
  CHECK(stats.get().hp == 3);
  CHECK(dirt == std::vector<double>{0});  // told when it was first shown

  const itemmanager items;
  REQUIRE(items.getItem("act.sponge"));
  CHECK(items.getItem("act.sponge")->uses == 5);
  const bool printed = std::exchange(Log::printToTerminal, false);
  for (auto id : {"sponge", "toy.sponge", "act.soap"}) CHECK_FALSE(items.getItem(id));
  Log::printToTerminal = printed;
  for (auto& [category, stock] : teststoredat())
    for (auto& entry : stock) CHECK_MESSAGE((items.getItem(entry.id) || !entry.type.empty()), category);

  const auto library = libdata::read();
  for (auto& page : library.ldata)
    for (auto& id : page.critters) CHECK_MESSAGE(library.cdata.contains(id), id);

  usersession player;
  player.load({{"username", 5}, {"inventory", {{"food", {{{"id", "food.apple"}}}}}}});
  const json apple = {{"food", {{{"id", "food.apple"}}}}, {"toys", {{{"id", "x"}}}}};
  player.updateInventory({{"add", apple}});
  CHECK(player.inventory == json{{"food", {{{"id", "food.apple"}, {"count", 2}}}}});
  player.updateInventory({{"rem", apple}});
  player.updateInventory({{"rem", apple}});
  CHECK(player.inventory["food"].empty());

  int status = 0;
  std::string text = "[1]";
  mnnursery web([&](auto& question, auto answer) {
    CHECK(question.address.find("/nurseries.json") != std::string::npos);
    answer(status, text);
  });
  const auto ask = [&] {
    int errc = -1;
    web.getNurseries([&](auto& a) { errc = a.errc; });
    return errc;
  };
  CHECK(ask() == 1001);
  status = 500;
  CHECK(ask() == 1002);
  status = 200;
  CHECK(ask() == 0);
  text = "{";
  CHECK(ask() == 1003);
}
