// Brings eggs up on the real stat engine, and keeps account.
#pragma once
#include "incubator.h"
#include "screens/adoption/adoption.h"

inline constexpr double hour = 3600, day = 24 * hour;

/// What the carousel asks. Every type but the tutorial's must be on it.
inline int priceOf(const std::string& type) {
  for (auto& listed : adoptionList())
    if (listed.eggtype == type) return listed.cost;
  REQUIRE(type == "tutorial");
  return tutorialOffer().cost;
}

struct childhood {
  bool alive = true;
  double health = 0;  // share of the type's
  double earned = 0;  // coins
  double care = 0;    // full meters given
  double spent = 0;   // coins
};

/// A player who looks in at the same hours every day, gives the egg what it lacks and puts it to bed at the last visit.
struct carer : incubator {
  static constexpr double foodPrice = .254, otherPrice = .07;  // coins for a point; most mood is tickled for free

  childhood bringUp(const std::string& type, const std::vector<int>& visits) {
    const auto egg = adopt(type);
    childhood l;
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

  void lookAfter(const std::shared_ptr<modelEgg>& egg, childhood& l) {
    engine->add(egg);
    egg->idle();
    for (int i = 0; i < bandedStats; ++i) {
      const auto stat = static_cast<eggstat>(i);
      const StatSpec& spec = egg->spec(stat);
      const double lacks = spec.base - egg->stat(stat);
      if (stat == eggstat::energy || lacks <= 0) continue;
      egg->adjust(stat, lacks);
      l.spent += lacks * (stat == eggstat::food ? foodPrice : otherPrice);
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
