// Another player's houses in the place of the player's own, and questions that are always about the player's own.
#include <fmt/format.h>
#include "app/app.h"
#include "app/tuning.h"
#include "app/wheelorder.h"
#include "app/wyndholm.h"
#include "data/eggmanager.h"
#include "data/forecast.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/seasonkeeper.h"
#include "data/snapshot.h"
#include "framework/log.h"

namespace {

visitedPlayer playerIn(const json& result) {
  visitedPlayer v;
  v.UN = textIn(result, "UN", v.UN);
  v.EID = textIn(result, "EID");
  v.AI = numberIn(result, "AI", v.AI);
  v.H = std::max(0, numberIn(result, "H", 0));
  for (std::size_t n = 0; n < v.BH.size(); ++n)
    if (const int told = numberIn(result, fmt::format("B{}H", n + 1), -1); told >= 0) v.BH[n] = told;
  for (auto type : wheelOrder::houses) v.tickleGiftState[type] = {};

  for (auto& snapshot : partIn(partIn(result, "sharedData"), "houses")) loadFromSnapshot(v.world, snapshot);
  for (auto& [id, egg] : v.world.eggs) {  // snapshots carry shortened names
    const auto whole = textIn(result, fmt::format("B{}EN", sharedBasket(*egg, *v.world.houses.at(egg->house_id))));
    if (whole.starts_with(egg->name)) egg->name = whole;
    Log::debug("{}", egg->name);
  }
  return v;
}

/// An egg that starved while nobody looked is found dead only when its house is entered.
bool lives(const modelEgg& egg) {
  if (egg.isDead()) return false;
  if (!egg.alive() || egg.bodydata().tutorial) return true;  // it has hatched, or can't die
  const double now = wallTime();
  const auto death = foresee(egg, now).death;
  return !death || *death > now;
}

}  // namespace

bool eggmanager::enterVisitMode(const json& result) {
  visitedPlayer v = playerIn(result);
  if (v.world.houses.empty()) return false;
  leaveVisitMode();
  for (auto& [id, egg] : home.eggs) egg->unwatch();
  for (auto& one : currentuser->wyndholm.friends) {
    if (!one.is_object() || one.value("UN", json()) != v.UN) continue;
    one["H"] = v.H;
    one["D"] = wallTime();
    break;
  }
  v.houseidx = APP->session.houseidx;
  v.house = APP->session.house;
  v.egg = APP->session.egg;
  visit = std::move(v);
  APP->session.visiting = true;
  return true;
}

void eggmanager::leaveVisitMode() {
  if (!visit) return;
  for (auto& [id, egg] : visit->world.eggs) egg->unwatch();
  APP->session.houseidx = visit->houseidx;
  APP->session.house = visit->house;
  APP->session.egg = visit->egg;
  APP->session.visiting = false;
  visit.reset();
}

std::vector<costumedEgg> eggmanager::updateCostumedEggList() {
  std::vector<costumedEgg> best;
  for (auto& [name, house] : home.houses) {
    for (auto& id : house->eggs) {
      const auto egg = home.eggs.find(id);
      if (egg == home.eggs.end() || !lives(*egg->second) || egg->second->visuals.size() <= 2) continue;
      costumedEgg one{id, static_cast<int>(egg->second->visuals.size())};
      for (auto& worn : egg->second->visuals)
        if (std::count(B.halloweenCostumes.begin(), B.halloweenCostumes.end(), worn->id)) one.score += 100;
      best.push_back(one);
    }
  }
  std::stable_sort(best.begin(), best.end(), [](auto& a, auto& b) { return a.score > b.score; });
  if (best.size() > 6) best.resize(6);
  return best;
}

std::shared_ptr<modelEgg> eggmanager::getLongestServingEgg() {
  std::shared_ptr<modelEgg> oldest;
  for (auto& [name, house] : home.houses)
    for (auto& id : house->eggs)
      if (const auto egg = home.eggs.find(id); egg != home.eggs.end() && lives(*egg->second))
        if (!oldest || egg->second->created < oldest->created) oldest = egg->second;
  return oldest;
}

bool eggmanager::checkForHauntingWindow() {
  const auto house = home.houseOfType("haunted");
  if (house && seasonKeeper::onDuty) seasonKeeper::onDuty->setupHauntingTimer(*house);
  return house != nullptr;
}
