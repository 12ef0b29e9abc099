#include <cstdio>
#include <cstdlib>
#include "eggroom.h"

namespace {

constexpr double hour = 3600, day = 24 * hour;

struct life {
  bool alive = true;
  double health = 0;  // share of the type's
  double earned = 0;  // coins
  double care = 0;    // full meters given
};

/// A player who looks in at the same hours every day, gives the egg what it lacks and puts it to bed at the last visit.
struct player : eggRoom {
  life raise(const std::string& type, const std::vector<int>& visits) {
    const auto egg = adopt(type);
    life l;
    auto paid = engine->hear<eggStatus>([&](eggStatus& e) { l.earned += e.reward; });
    const double seven = wallTime();
    for (int d = 0; l.alive && wallTime() < egg->hatchTime(); ++d)
      for (int at : visits) {
        egg->updated = wallTime();
        stage::clock::shift(std::min(seven + d * day + (at - 7) * hour, egg->hatchTime()) - wallTime());
        WatchedEgg unseen{egg};
        l.earned += catchUp(unseen, wallTime());
        egg->updated = wallTime();
        l.alive = !egg->isDead();
        if (!l.alive || wallTime() >= egg->hatchTime()) break;
        lookAfter(egg, l);
        if (at == visits.back()) egg->sleep();
      }
    paid.cancel();
    l.health = egg->hp / egg->bodydata().maxhp;
    return l;
  }

  void lookAfter(const std::shared_ptr<modelEgg>& egg, life& l) {
    engine->add(egg);
    egg->idle();
    for (int i = 0; i < bandedStats; ++i) {
      const auto stat = static_cast<eggstat>(i);
      const StatSpec& spec = egg->spec(stat);
      const double lacks = spec.base - egg->stat(stat);
      if (stat == eggstat::energy || lacks <= 0) continue;
      egg->adjust(stat, lacks);
      l.care += lacks / spec.max / (isCleanZone(stat) ? 4 : 1);
    }
    for (int i = 0; i < 3; ++i) stage::step();
    engine->remove(*egg);
  }

  /// Days until an egg dies that had everything when it was left.
  double forget(const std::string& type) {
    const auto egg = adopt(type);
    for (int i = 0; i < bandedStats; ++i)
      egg->at(static_cast<eggstat>(i)).value = egg->spec(static_cast<eggstat>(i)).base;
    const double left = wallTime();
    away(egg, 60 * day);
    engine->remove(*egg);
    return egg->isDead() ? (egg->deathtime.value() - left) / day : 60;
  }
};

}  // namespace

// EGGTABLE=1 prints how every type fares.
TEST_CASE_FIXTURE(
    player, "every egg type can be brought to hatching, none lives without care, and the dear ones want more of it") {
  const bool table = std::getenv("EGGTABLE");
  if (table)
    std::printf("%-10s %7s %7s %5s | four visits a day: %6s %6s %7s | one: %6s | left alone\n", "type", "price",
                "hatches", "diff.", "health", "coins", "meters", "health");
  auto types = lookupTypes();
  std::stable_sort(types.begin(), types.end(), [](auto& a, auto& b) { return B.eggPrices[a] < B.eggPrices[b]; });
  const eggBody* cheaper = nullptr;
  for (auto& type : types) {
    const eggBody& body = *findBody(type);
    if (body.tutorial) continue;
    const life often = raise(type, {8, 13, 18, 22}), seldom = raise(type, {20});
    const double dies = forget(type);
    if (table)
      std::printf("%-10s %7d %6.0fh %5.1f | %25.0f%% %6.0f %5.1f/d | %10.0f%% | dies after %.1f days\n", type.c_str(),
                  B.eggPrices[type], body.hatchtime / hour, body.difficulty, 100 * often.health, often.earned,
                  often.care / (body.hatchtime / day), 100 * seldom.health, dies);
    CAPTURE(type);
    CHECK(often.health > .7);
    CHECK(dies < 4);
    if (body.difficulty <= 2) CHECK(seldom.health > .5);
    if (body.difficulty >= 3.5) CHECK(!seldom.alive);
    if (type == "normal" || type == "golden") continue;  // the first egg of all, and the one that is nearly given away
    if (cheaper) {
      CHECK(body.hatchtime >= cheaper->hatchtime);
      CHECK(body.difficulty >= cheaper->difficulty);
    }
    cheaper = &body;
  }
}

TEST_CASE_FIXTURE(eggRoom, "kinds of creature are an egg type and a personality") {
  CHECK(lookupEggTypeAndPersonality("cloudnerdy") == eggKind{5, 4});
  CHECK(lookupEggTypeAndPersonality("normalnormal") == eggKind{2, 1});
  CHECK(lookupEggTypeAndPersonality("tutorial") == eggKind{1, 1});
  CHECK(lookupEggTypeAndPersonality("nobody") == eggKind{0, 1});
  CHECK(idFromEggTypeAndPersonality({1, 3}) == "tutorial");
  CHECK(idFromEggTypeAndPersonality({3, 2}) == "firecute");
  for (eggKind wrong : {eggKind{0, 1}, eggKind{24, 1}, eggKind{-5, 1}, eggKind{3, 7}, eggKind{3, 0}})
    CHECK(idFromEggTypeAndPersonality(wrong) == "");
}
