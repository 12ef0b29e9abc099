// Eggs that have left their baskets: the encyclopedia of the hatched ones and the list of the dead that can come back.
#include <unordered_set>
#include "app/app.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/savefiles.h"
#include "framework/log.h"

static bool inYard(const playerWorld& world, const std::string& egg) {
  return std::any_of(world.houses.begin(), world.houses.end(),
                     [&](auto& house) { return house.second->findCritter(egg) != nullptr; });
}

static void enter(Encyclopedia& book, const modelEgg& egg, bool inyard) {
  book.releasedeggs.push_back(std::make_shared<EncyclopediaEntry>(
      EncyclopediaEntry{egg._id, egg.hatchTime(), egg.eggtype, egg.getPersonality(), egg.name, !inyard, egg.house_id}));
  book.hatchedeggs[egg.kind()] = 1;
}

void eggmanager::addHatchedEggToEncyclopedia(const modelEgg& egg) {
  if (!currentuser->encyc.find(egg._id)) enter(currentuser->encyc, egg, inYard(home, egg._id));
}

void eggmanager::addDeadEggToReviveList(const std::shared_ptr<modelEgg>& egg) {
  const bool there =
      std::any_of(revivableEggs.begin(), revivableEggs.end(), [&](auto& e) { return e->_id == egg->_id; });
  if (!there) revivableEggs.push_back(egg);
}

bool eggmanager::removeBuriedEggFromReviveList(const std::string& id) {
  return std::erase_if(revivableEggs, [&](auto& egg) { return egg->_id == id; }) > 0;
}

/// Both lists are made from the egg files that no house lists. In time there are thousands, so each is looked up in
/// sets.
void eggmanager::scanForReleasedCreatures() {
  revivableEggs.clear();
  auto& entries = currentuser->encyc.releasedeggs;
  std::unordered_set<std::string> known, onDisk, inYards;
  for (auto& entry : entries) known.insert(entry->instanceid);
  const auto before = std::exchange(entries, {});
  const auto files = savesOnDisk("egg");
  for (auto& name : files) onDisk.insert(name.id);
  for (auto& entry : before)
    if (!onDisk.contains(entry->instanceid)) tellLost({"egg", entry->instanceid});
  for (auto& [id, house] : home.houses)
    for (auto& yard : house->backyard)
      for (auto& critter : yard.critters) inYards.insert(critter->egg_id);
  for (auto& name : files) {
    if (inBasket(name.id)) continue;
    auto egg = stage::make<modelEgg>({._id = name.id});
    const auto found = egg->load();
    if (found == modelBase::found::damaged) Log::error("Unable to load egg for inspection! {}", egg->problem);
    if (found != modelBase::found::good) continue;
    const bool inyard = inYards.contains(name.id);
    if (!getHouseByEgg(*egg))  // its house was lost, and another one has its place
      if (const auto house = getHouseByType(decomposeHouseNameOrID(egg->house_id).type)) egg->house_id = house->_id;
    if (egg->status == eggstate::dead) {
      revivableEggs.push_back(egg);
    } else if (egg->status == eggstate::hatched || known.contains(name.id) || inyard) {
      enter(currentuser->encyc, *egg, inyard);
    } else if (egg->alive()) {
      returnToBasket(egg);
    }
    egg->save();
  }
  std::stable_sort(entries.begin(), entries.end(), [](auto& a, auto& b) { return a->timestamp < b->timestamp; });
}

/// Into its own basket if that is free, else into another one of its house.
void eggmanager::returnToBasket(const std::shared_ptr<modelEgg>& egg) {
  auto house = getHouseByEgg(*egg);
  if (!house) house = getHouseByType("standard");
  const auto taken = [&](int n) { return n < 1 || n > modelHouse::basketMax || house->getEggInBasket(n); };
  if (taken(egg->slot))
    for (egg->slot = 1; taken(egg->slot); ++egg->slot)
      if (egg->slot > modelHouse::basketMax) return Log::error("There is no basket for the egg {}.", egg->_id);
  egg->house_id = house->_id;
  house->eggs.push_back(egg->_id);
  house->unlockBasket(egg->slot);
  home.eggs[egg->_id] = egg;
}
