// The forecast against the stat engine, which lets the same egg live alone.
#include "data/forecast.h"
#include "../egg/incubator.h"

namespace {

struct lonelyLife {
  double need = 0, nearDeath = 0, death = 0;
};

bool lacksSomething(const modelEgg& egg) {
  for (int i = 0; i < bandedStats; ++i) {
    const auto stat = static_cast<eggstat>(i);
    const StatSpec& spec = egg.spec(stat);
    if (spec.has() && egg.at(stat).value <= spec.step(spec.baseidx + 1).val) return true;
  }
  return false;
}

lonelyLife liveAlone(const std::shared_ptr<modelEgg>& egg, double now) {
  lonelyLife l;
  WatchedEgg watched{egg};
  eggNews news;
  for (double t = now; !egg->isDead(); t += 20) {
    stepEgg(watched, t, news);
    if (!l.need && egg->status != eggstate::sleeping && lacksSomething(*egg)) l.need = t;
    if (!l.nearDeath && egg->hp <= egg->bodydata().maxhp * B.notifNearDeathPercentage) l.nearDeath = t;
    l.death = t;
  }
  return l;
}

struct lonelyEgg : incubator {
  const double now = wallTime();
  /// Everything at this share of its most, but one zone of the shell at another. Energy is low if it sleeps.
  std::shared_ptr<modelEgg> leave(const std::string& type, double share, double zone, bool asleep) {
    const auto egg = adopt(type);
    for (int i = 0; i < bandedStats; ++i) {
      const auto stat = static_cast<eggstat>(i);
      egg->at(stat).value = egg->spec(stat).max * share;
    }
    egg->at(eggstat::clean1).value = egg->spec(eggstat::clean).max * zone;
    if (asleep) {
      egg->at(eggstat::energy).value = 1000;
      egg->sleep();
    }
    return egg;
  }
};

}  // namespace

TEST_CASE_FIXTURE(lonelyEgg, "The forecast comes true, for every type of egg") {
  constexpr double hour = 3600;
  struct {
    double share, zone;
    bool asleep;
  } const states[] = {{.9, .9, false}, {.9, .75, true}, {.3, 0, false}};
  for (auto& type : lookupTypes())
    for (auto& s : states) {
      if (findBody(type)->tutorial) continue;
      CAPTURE(type);
      CAPTURE(s.share);
      CAPTURE(s.asleep);
      const auto egg = leave(type, s.share, s.zone, s.asleep);
      const auto f = foresee(*egg, now), later = foresee(*egg, now + 2 * hour);
      const auto slow = computeDeathDateOldMethod(*egg, now);
      const auto real = liveAlone(egg, now);
      REQUIRE((f.needed && f.nearDeath && f.death && later.death && slow));
      CHECK(f.need > real.need - hour);  // what one need does to another is not foreseen
      CHECK(f.need < real.need + B.notifStatusDelay + .1 * hour);
      CHECK(std::abs(*f.nearDeath - real.nearDeath) < 2 * hour);
      CHECK(std::abs(*f.death - real.death) < 2 * hour);
      CHECK(std::abs(*f.death - *slow) < .1 * hour);
      CHECK(std::abs(*f.death - *later.death) < .3 * hour);  // whenever it is asked
    }
}

TEST_CASE_FIXTURE(lonelyEgg, "The forecast comes to an end whatever stands in the record") {
  const auto egg = leave("normal", .9, .9, false);
  for (double clock : {-3600., 0., 1e6}) CHECK(foresee(*egg, now + clock).death);  // wherever the player has set it
  egg->at(eggstat::food).value = 1e18;
  CHECK(foresee(*egg, now).death);
  egg->sleep();
  CHECK(foresee(*egg, now - 86400).death);
  egg->idle();
  egg->hp = 100;
  CHECK(*foresee(*egg, now).nearDeath == now + B.notifStatusDelay);
  egg->hp = 1e-13;  // what rounding leaves of a health that is used up
  for (int i = 0; i < bandedStats; ++i) egg->at(static_cast<eggstat>(i)).value = 0;
  CHECK(foresee(*egg, now).death.value() < now + 3600);
}
