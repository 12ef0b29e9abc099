#include "data/modelhouse.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/dbtable.h"
#include "data/eggmanager.h"
#include "data/events/records.h"
#include "data/housedata.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "data/savefiles.h"
#include "framework/log.h"
#include "stage/clock.h"

using stage::post;

namespace {

template <class T>
bool has(const std::vector<T>& list, const T& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

}  // namespace

bool InventoryRecord::fromList(const json& list) {
  const auto take = [&](std::size_t i, auto& into) {
    if (i >= list.size()) return;
    json value = list[i];
    recordReader::read(value, into);
  };
  take(0, id);
  take(1, table);
  take(2, count);
  take(3, uses);
  if (list.size() > 4) extra = list[4];
  return !id.empty();
}

json InventoryRecord::toList() const {
  json list = {id, table.empty() ? json() : json(table), count, uses};
  if (!extra.is_null()) list.push_back(extra);
  return list;
}

std::string generateHouseID(const std::string& housetype) {
  const std::string type = housetype == "standard" ? "" : housetype;
  return type + newSaveId("house" + type);
}

houseName decomposeHouseNameOrID(std::string text) {
  if (text.size() <= 5) return {text, "standard"};
  const std::string id = text.substr(text.size() - 5);
  text.resize(text.size() - 5);
  if (text.starts_with("house")) text.erase(0, 5);
  return {id, text.empty() ? "standard" : text};
}

std::shared_ptr<CritterRecord> makeCritterData(const newCritter& c) {
  auto made = std::make_shared<CritterRecord>();
  made->id = c.id;
  made->egg_id = c.egg_id;
  made->name = c.name;
  made->yard = c.yard;
  made->slot = c.slot;
  made->basketId = c.basketId;
  made->offset.x = c.x;
  made->offset.y = c.y;
  made->hatchdate = stage::clock::format("%c", stage::clock::wall());
  return made;
}

modelHouse::modelHouse(const Args& a)
    : savedModel("house", 1004, a._id.empty() ? generateHouseID(a.housetype) : a._id, a.noSave),
      user_id(a.user_id),
      housetype(a._id.empty() ? a.housetype : decomposeHouseNameOrID(a._id).type) {
  loaded = a._id.empty();
  const auto& create = getHouseData().create;
  title = create.title;
  coins = create.coins;
  coinMultiplier = create.coinMultiplier;
  if (housetype == "standard") {
    coins = B.startHouseCoins;
    coinMultiplier = B.startHouseCoinMultiplier;
  }
  if (loaded && !create.giftInventory.empty()) giftInventory = true;
}

void modelHouse::upgrade(json& record) {
  int v = 1000;
  if (record.contains("version")) recordReader::read(record["version"], v);
  if (v == version) return;
  Log::debug("Upgrading house data from version {} to {}.", v, version);
  if (v <= 1000) {
    for (auto key : {"baskets", "backyard", "critters"}) record.erase(key);
  }
  if (v <= 1001) record["updated"] = record["created"] = wallTime();
  if (v <= 1003) {
    if (record.value("housetype", json()) == "single") record["housetype"] = "standard";
    if (json& yard = record["backyard"]; yard.is_object()) yard = json::array({yard});
    record.erase("graphics");
  }
}

bool modelHouse::onDataLoaded() {
  coins = std::clamp<std::int64_t>(coins, 0, mostCoins);
  coinMultiplier = std::clamp(coinMultiplier, 0., 100.);
  backyard.resize(yardMax);
  for (int n = 1; n <= getNumYards(); ++n) {
    auto& critters = getBackyard(n)->critters;
    // No list is longer than a whole backyard's. Those beyond are found in the zoo.
    if (critters.size() > yardMax * critMax) critters.resize(yardMax * critMax);
    for (auto& critter : critters) critter->yard = n;
  }
  return true;
}

const HouseType& modelHouse::getHouseData() const { return houseType(housetype); }

// Coins

std::int64_t modelHouse::adjustCoins(const payment& p) {
  double change = static_cast<double>(p.coins);
  if (change > 0) change *= coinMultiplier * (isBasketGilded(p.basketId) ? B.GOLDEN_BASKET_COIN_MULTIPLIER : 1);
  auto whole = static_cast<std::int64_t>(std::floor(change));
  if (coins + whole < 0) {
    const std::int64_t missing = coins + whole;
    if (APP && APP->manager && APP->manager->currentuser) APP->manager->currentuser->adjustCoins(missing, p.noevent);
    whole = -coins;
  }
  coins += whole;
  if (!p.noevent) post(coinupdate{.coins = coins, .delta = whole, .house = me(), .customsrc = p.eventArgs});
  if (whole > 0) post(evtCoinsEarned{whole, housetype});
  post(evtCoinsUpdated{whole, housetype});
  return coins;
}

std::int64_t modelHouse::setCoins(std::int64_t value) {
  coins = std::max<std::int64_t>(0, value);
  saveSoon();
  post(coinupdate{.coins = coins, .house = me()});
  return coins;
}

void modelHouse::showCoins(double delay, bool nohide) {
  post(coinupdate{.coins = coins, .house = me(), .delay = delay, .nohide = nohide});
}

// Items

std::shared_ptr<InventoryRecord> modelHouse::getItem(const std::string& id) const {
  const auto it = std::find_if(inv.begin(), inv.end(), [&](auto& r) { return r->id == id; });
  return it == inv.end() ? nullptr : *it;
}

void foldUses(const ItemDef& def, InventoryRecord& record) {
  if (def.uses <= 1) {
    record.uses = 1;
  } else if (record.uses > def.uses) {
    const int pieces = (record.uses - 1) / def.uses;
    record.count += pieces;
    record.uses -= pieces * def.uses;
  }
}

std::shared_ptr<InventoryRecord> modelHouse::updateItem(const std::string& id, stack s) {
  saveSoon();
  auto record = getItem(id);
  if (record) {
    if (record->table.empty()) record->table = s.table;
    if (s.count) record->count = *s.count;
    if (s.uses) record->uses = *s.uses;
    if (s.extra) record->extra = *s.extra;
    if (record->count <= 0) {
      std::erase(inv, record);
      return nullptr;
    }
    if (const auto def = record->uses > 1 ? loadDatabaseForId(id) : nullptr) foldUses(*def, *record);
    return record;
  }
  if (s.count.value_or(0) <= 0) return nullptr;
  const auto def = s.skipvalidation ? nullptr : loadDatabaseForId(id);
  if (!def && !s.skipvalidation) {
    Log::error("MODELHOUSE: cannot update non-existant item with index of \"{}\" (src: \"{}\")", id, s.table);
    return nullptr;
  }
  record = std::make_shared<InventoryRecord>();
  record->id = id;
  record->table = s.table;
  record->count = *s.count;
  record->uses = s.uses.value_or(0) > 0 ? *s.uses : def ? def->uses : 1;
  if (s.extra) record->extra = *s.extra;
  inv.push_back(record);
  return record;
}

std::shared_ptr<InventoryRecord> modelHouse::adjustItem(const std::string& id, stack s) {
  if (const auto record = getItem(id)) {
    s.count = record->count + s.count.value_or(0);
    s.uses = record->uses + s.uses.value_or(0);
  }
  return updateItem(id, std::move(s));
}

void modelHouse::checkGiftInventoryItems() {
  if (!giftInventory) return;
  giftInventory.reset();
  for (auto& [table, gift] : getHouseData().create.giftInventory) {
    for (auto& row : itemRows(table)) {
      if (gift.count > 0 && !has(gift.excluded, row->id))
        adjustItem(row->id, {.table = table, .count = gift.count, .uses = row->uses});
      if (has(gift.items, row->id)) adjustItem(row->id, {.table = table, .count = 1, .uses = row->uses});
    }
  }
}

bool modelHouse::isItemUnlocked(const std::string& id) const {
  const auto it = unlocked.find(id);
  return it != unlocked.end() && it->second;
}

// Baskets and eggs

void modelHouse::unlockBasket(int n) {
  if (!has(baskets, n)) baskets.push_back(n);
}
void modelHouse::lockBasket(int n) { std::erase(baskets, n); }
bool modelHouse::isBasketGilded(int n) const { return has(goldenBaskets, n); }
void modelHouse::gildBasket(int n) {
  if (!isBasketGilded(n)) goldenBaskets.push_back(n);
}

std::vector<std::shared_ptr<modelEgg>> modelHouse::getEggs() const {
  std::vector<std::shared_ptr<modelEgg>> held;
  for (auto& id : eggs)
    if (auto egg = APP->manager->getEgg(id)) held.push_back(std::move(egg));
  return held;
}

std::shared_ptr<modelEgg> modelHouse::getEggInBasket(int n) const {
  for (auto& egg : getEggs())
    if (egg->slot == n) return egg;
  return nullptr;
}

bool modelHouse::removeEggById(std::string id, bool keep) {
  if (std::erase(eggs, id) == 0) return false;
  if (const auto egg = APP->manager->getEgg(id)) {
    egg->unwatch();
    if (!keep) egg->remove();
    APP->manager->forget(*egg);
  }
  return true;
}

// The backyard

Yard* modelHouse::getBackyard(int n) {
  return n < 1 || n > getNumYards() ? nullptr : &backyard[static_cast<std::size_t>(n - 1)];
}

std::shared_ptr<CritterRecord> modelHouse::findCritter(const std::string& egg_id) const {
  if (egg_id.empty()) return nullptr;  // another player's creatures have none
  for (auto& yard : backyard)
    for (auto& critter : yard.critters)
      if (critter->egg_id == egg_id) return critter;
  return nullptr;
}

bool modelHouse::addCritter(const std::shared_ptr<CritterRecord>& critter) {
  Yard* yard = getBackyard(critter->yard);
  if (!yard || findCritter(critter->egg_id)) return false;
  yard->critters.push_back(critter);
  if (APP->manager->currentuser) APP->manager->currentuser->critterReturned(critter->egg_id);
  post(evtCritterAdded{me(), critter});
  return true;
}

void modelHouse::removeCritterByEggId(const std::string& id) {
  if (const auto critter = findCritter(id))
    for (auto& yard : backyard) std::erase(yard.critters, critter);
}
