// Eggs that have left their baskets: the encyclopedia of the hatched ones and the list of the dead that can come back.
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

void eggmanager::addHatchedEggToEncyclopedia(const modelEgg& egg) {
  auto& book = currentuser->encyc;
  if (book.find(egg._id)) return;
  const bool inyard = inYard(home, egg._id);
  book.releasedeggs.push_back(std::make_shared<EncyclopediaEntry>(
      EncyclopediaEntry{egg._id, egg.hatchTime(), egg.eggtype, egg.getPersonality(), egg.name, !inyard, egg.house_id}));
  book.hatchedeggs[egg.kind()] = 1;
}

void eggmanager::addDeadEggToReviveList(const std::shared_ptr<modelEgg>& egg) {
  const bool there =
      std::any_of(revivableEggs.begin(), revivableEggs.end(), [&](auto& e) { return e->_id == egg->_id; });
  if (!there) revivableEggs.push_back(egg);
}

bool eggmanager::removeBuriedEggFromReviveList(const std::string& id) {
  return std::erase_if(revivableEggs, [&](auto& egg) { return egg->_id == id; }) > 0;
}

/// Both lists are made from the egg files that no house lists.
void eggmanager::scanForReleasedCreatures() {
  revivableEggs.clear();
  const auto known = std::exchange(currentuser->encyc.releasedeggs, {});
  const auto wasKnown = [&](const std::string& id) {
    return std::any_of(known.begin(), known.end(), [&](auto& entry) { return entry->instanceid == id; });
  };
  const auto files = savesOnDisk("egg");
  for (auto& entry : known)
    if (const saveName name{"egg", entry->instanceid}; std::ranges::count(files, name) == 0) tellLost(name);
  for (auto& name : files) {
    if (inBasket(name.id)) continue;
    auto egg = stage::make<modelEgg>({._id = name.id});
    if (egg->load() != modelBase::found::good) continue;
    if (egg->status == eggstate::dead) {
      addDeadEggToReviveList(egg);
    } else if (egg->status == eggstate::hatched || wasKnown(name.id) || inYard(home, name.id)) {
      addHatchedEggToEncyclopedia(*egg);
    } else if (egg->alive()) {
      returnToBasket(egg);
    }
    egg->save();
  }
  auto& entries = currentuser->encyc.releasedeggs;
  std::stable_sort(entries.begin(), entries.end(), [](auto& a, auto& b) { return a->timestamp < b->timestamp; });
}

/// Into its own basket if that is free, else into another one of its house.
void eggmanager::returnToBasket(const std::shared_ptr<modelEgg>& egg) {
  auto house = getHouseByEgg(*egg);
  if (!house) house = getHouseByType(decomposeHouseNameOrID(egg->house_id).type);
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
