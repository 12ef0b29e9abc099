// Another player's houses in the place of the player's own, and questions that are always about the player's own.
#include <fmt/format.h>
#include "app/app.h"
#include "app/tuning.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/neighbours.h"
#include "framework/log.h"

namespace {

template <class T>
void take(const json& from, const std::string& key, T& into) {
  json value = from.value(key, json());
  recordReader::read(value, into);
}

/// Baskets are counted over all houses: the standard house, the castle, the haunted house.
int basketOf(const modelEgg& egg, const modelHouse& house) {
  return egg.slot + (house.housetype == "enchanted" ? 6 : house.housetype == "haunted" ? 12 : 0);
}

}  // namespace

void eggmanager::enterVisitMode(const json& result) {
  if (!result.is_object() || !neighbours().loadFromSnapshot) return;
  if (visit) leaveVisitMode();
  visitedPlayer v;
  take(result, "UN", v.UN);
  take(result, "EID", v.EID);
  take(result, "AI", v.AI);
  take(result, "H", v.H);
  for (int n = 1; n <= 18; ++n) take(result, fmt::format("B{}H", n), v.BH[static_cast<std::size_t>(n - 1)]);
  for (auto type : {"standard", "enchanted", "haunted"}) v.tickleGiftState[type] = {};

  json houses = json::array();
  if (result.contains("sharedData") && result["sharedData"].is_object()) take(result["sharedData"], "houses", houses);
  for (auto& snapshot : houses) {
    if (!snapshot.is_object()) continue;
    std::string id;
    take(snapshot, "_id", id);
    auto house = stage::make<modelHouse>({._id = id, .user_id = "visit", .noSave = true});
    for (auto& egg : neighbours().loadFromSnapshot(*house, snapshot)) {
      // Snapshots carry shortened names.
      std::string whole;
      take(result, fmt::format("B{}EN", basketOf(*egg, *house)), whole);
      if (whole.starts_with(egg->name)) egg->name = whole;
      v.world.eggs[egg->_id] = egg;
    }
    house->loaded = true;
    v.world.housenames.push_back(house->_id);
    v.world.houses[house->_id] = house;
  }

  for (auto& [id, egg] : home.eggs) egg->unwatch();
  for (auto& one : currentuser->wyndholm.friends) {
    if (!one.is_object() || one.value("UN", json()) != v.UN) continue;
    one["H"] = v.H;
    one["D"] = wallTime();
    break;
  }
  v.houseidx = APP->session.houseidx;
  v.house = APP->session.house;
  visit = std::move(v);
  APP->session.visiting = true;
}

void eggmanager::leaveVisitMode() {
  if (!visit) return;
  for (auto& [id, egg] : visit->world.eggs) egg->unwatch();
  APP->session.houseidx = visit->houseidx;
  APP->session.house = visit->house;
  APP->session.visiting = false;
  visit.reset();
}

std::vector<costumedEgg> eggmanager::costumedEggs() {
  std::vector<costumedEgg> best;
  for (auto& [name, house] : home.houses) {
    for (auto& id : house->eggs) {
      const auto egg = home.eggs.find(id);
      if (egg == home.eggs.end() || egg->second->visuals.size() <= 2) continue;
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
      if (const auto egg = home.eggs.find(id); egg != home.eggs.end())
        if (!oldest || egg->second->created < oldest->created) oldest = egg->second;
  return oldest;
}

bool eggmanager::checkForHauntingWindow() {
  for (auto& [name, house] : home.houses) {
    if (house->housetype != "haunted") continue;
    if (neighbours().setupHauntingTimer) neighbours().setupHauntingTimer(house);
    return true;
  }
  return false;
}
