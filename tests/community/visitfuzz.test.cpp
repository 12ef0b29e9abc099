// Throws changed visit replies at the game: a few on every check, and with FUZZ_SECONDS=120 for as long as that says.
#include <chrono>
#include "../game/running.h"
#include "app/social.h"
#include "community/visits/visitorscontrols.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/snapshot.h"
#include "egg/tumbkinactor.h"

namespace {

void collect(json& tree, std::vector<json*>& all) {
  all.push_back(&tree);
  if (tree.is_structured())
    for (auto& part : tree) collect(part, all);
}

void mutate(json& tree, dice& d) {
  static const json odd = {nullptr,
                           true,
                           0,
                           -1,
                           7,
                           24,
                           2.5,
                           1e308,
                           -1e308,
                           NAN,
                           1ULL << 63,
                           "",
                           "../../x",
                           "%s {*",
                           "\xff\xc3",
                           "🥚",
                           std::string(5000, 'W'),
                           json::array(),
                           json::object(),
                           json::array({json::array()})};
  std::vector<json*> all;
  collect(tree, all);
  const auto any = [&](auto& list) -> auto& {
    return list[static_cast<std::size_t>(d.whole(0, std::ssize(list) - 1))];
  };
  json& at = *any(all);
  const double how = d.unit();
  if (how < .4)
    at = any(odd);
  else if (how < .7 && at.is_number())
    at = d.whole(-2, d.chance(.5) ? 32 : 400);
  else if (how < .85 || !at.is_structured() || at.empty())
    at = json(*any(all));
  else if (at.is_array())
    at.push_back(json(any(at)));
  else
    at.erase(std::next(at.begin(), d.whole(0, std::ssize(at) - 1)));
}

/// All that the screens rely on.
void look(const playerWorld& world, bool withFigures) {
  const auto screen = make<group>();
  for (auto& [id, house] : world.houses) {
    REQUIRE((house->noSave && id.find_first_of("./") == std::string::npos));
    REQUIRE(house->getEggs().size() == house->eggs.size());
    for (auto& egg : house->getEggs()) {
      REQUIRE((egg->noSave && !egg->isDead() && house->getEggInBasket(egg->slot) == egg));
      REQUIRE(egg->tree().dump().size() < 20000);
      if (withFigures) getFreshActor(egg, {.at = {.parent = screen}})->update();
    }
  }
  if (withFigures) screen->add<visitorsControls>({});
  screen->destroy();
}

}  // namespace

TEST_CASE_FIXTURE(running, "no visit reply harms the game or the player's own world") {
  APP->manager->createEgg({.name = "Bo", .house = APP->manager->getHouseByType("standard")});
  json good;
  APP->social->socialAction(kWyndholmRequestRandomEgg, {{"RID", 1}}, [&](const json& r) { good = r["resultdata"]; });
  pass(4500);
  const json spot{{"id", 3}, {"x", 1}, {"y", 2}, {"rotation", 0}, {"tier", 2}};
  for (auto& house : good["sharedData"]["houses"]) house["eggs"][1]["dirtspots"] = {spot, spot, spot, spot};
  const json own = ownSnapshots();

  const char* seconds = std::getenv("FUZZ_SECONDS");
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds ? std::atoi(seconds) : 0);
  dice d;
  int rounds = 0, entered = 0;
  for (; rounds < 40 || std::chrono::steady_clock::now() < end; ++rounds) {
    CAPTURE(rounds);
    json reply = good;
    for (auto n = d.whole(1, 30); n > 0; --n) mutate(reply, d);
    if (!APP->manager->enterVisitMode(reply)) continue;
    look(APP->manager->shown(), ++entered % 10 == 0);
    stage::releaseEnded();
  }
  if (seconds) MESSAGE(rounds, " replies, ", entered, " visits");
  CHECK(entered > rounds / 2);
  CHECK(ownSnapshots() == own);
}
