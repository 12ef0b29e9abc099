#include "data/snapshot.h"
#include "app/app.h"
#include "app/wyndholm.h"
#include "data/critterdata.h"
#include "data/dbtable.h"
#include "data/eggmanager.h"
#include "data/housedata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/stattables.h"

namespace {

constexpr std::size_t mostYards = 100, mostVisuals = 100;
constexpr double farthest = 2000, largest = 20;
constexpr int dirtFrames = 30;

// On the way out

json encodeYard(const Yard& yard) {
  json slots = json::array();
  for (int slot = 1; slot <= modelHouse::critMax; ++slot) {
    json one{{"slot", slot}, {"type", 0}, {"perst", 0}, {"x", 0}, {"y", 0}};
    for (auto& c : yard.critters) {
      if (c->slot != slot) continue;
      const eggKind kind = lookupEggTypeAndPersonality(c->id);
      one.update({{"type", kind.type}, {"perst", kind.perst}, {"x", c->offset.x}, {"y", c->offset.y}});
    }
    slots.push_back(one);
  }
  return slots;
}

json encodeEgg(const modelEgg& egg) {
  const int type = egg.bodydata().iconid;
  json out{{"_id", egg._id},  {"name", egg.name}, {"created", egg.created}, {"slot", egg.slot},
           {"eggtype", type}, {"typeicon", type}, {"hp", egg.hp},           {"visuals", json::array()}};
  for (std::size_t i = 0; i < egg.stats.size(); ++i) out[eggstatNames[i]] = egg.stats[i].value;
  for (auto& mark : egg.dirts) {
    const DirtEntry d = mark ? *mark : DirtEntry{};
    out["dirtspots"].push_back({{"id", d.frame}, {"x", d.x}, {"y", d.y}, {"rotation", d.rotation}, {"tier", d.tier}});
  }
  for (auto& worn : egg.visuals) {
    const auto item = loadDatabaseForId(worn->id);
    if (!item) continue;
    json entry = worn->toList();
    entry[0] = item->index;
    out["visuals"].push_back(entry);
  }
  return out;
}

// On the way in

double within(const json& value, double least, double most, double otherwise = 0) {
  return value.is_number() && std::isfinite(value.get<double>()) ? std::clamp(value.get<double>(), least, most)
                                                                 : otherwise;
}

double offsetIn(const json& record, const char* key) { return within(record.value(key, json()), -farthest, farthest); }

/// Empty when it is no plain id.
std::string idIn(const json& record) {
  const std::string id = textIn(record, "_id");
  const auto plain = [](unsigned char c) { return c < 128 && (std::isalnum(c) || c == '!' || c == '_' || c == '-'); };
  return std::all_of(id.begin(), id.end(), plain) ? id : "";
}

/// Numbers count from 1. Empty for one that stands for nothing.
std::string nameAt(const std::vector<std::string>& names, int number) {
  return number >= 1 && number <= std::ssize(names) ? names[static_cast<std::size_t>(number - 1)] : "";
}

std::shared_ptr<VisualEntry> decodeVisual(const json& entry) {
  if (!entry.is_array() || entry.empty()) return nullptr;
  const auto at = [&](std::size_t i) { return i < entry.size() ? entry[i] : json(); };
  const auto& clothes = itemRows("clothes");
  const double index = within(entry[0], -1, 1e9, -1);
  const auto item = std::find_if(clothes.begin(), clothes.end(), [&](auto& row) { return row->index == index; });
  if (item == clothes.end()) return nullptr;
  return std::make_shared<VisualEntry>(VisualEntry{.id = (*item)->id,
                                                   .x = within(at(1), -farthest, farthest),
                                                   .y = within(at(2), -farthest, farthest),
                                                   .rotation = std::fmod(within(at(3), -1e6, 1e6), 360),
                                                   .scale = within(at(4), .05, largest, 1),
                                                   .face = at(5) == true || at(5) == 1});
}

/// None for a clean zone.
std::shared_ptr<DirtEntry> decodeDirt(const json& spot) {
  const int frame = numberIn(spot, "id", 0);
  if (frame < 1 || frame > dirtFrames) return nullptr;
  const double tier = within(spot.value("tier", json()), -100, 100);
  if (tier == 0) return nullptr;
  return std::make_shared<DirtEntry>(DirtEntry{.frame = frame,
                                               .x = offsetIn(spot, "x"),
                                               .y = offsetIn(spot, "y"),
                                               .rotation = offsetIn(spot, "rotation"),
                                               .tier = tier});
}

void decodeStats(modelEgg& egg, const json& record) {
  const double maxhp = egg.bodydata().maxhp;
  egg.hp = within(record.value("hp", json()), 1, maxhp, maxhp);  // no egg dies of being visited
  for (std::size_t i = 0; i < egg.stats.size(); ++i) {
    const StatSpec& spec = egg.spec(static_cast<eggstat>(i));
    egg.stats[i].value = within(record.value(eggstatNames[i], json()), 0, spec.max, spec.base);
  }
}

void loadEgg(playerWorld& world, modelHouse& house, const json& record) {
  const std::string id = idIn(record), type = nameAt(lookupTypes(), numberIn(record, "eggtype", 0));
  const int slot = numberIn(record, "slot", 0);
  const auto taken = [&](auto& other) { return world.eggs.at(other)->slot == slot; };
  if (id.empty() || type.empty() || world.eggs.contains(id) || slot < 1 || slot > modelHouse::basketMax ||
      std::any_of(house.eggs.begin(), house.eggs.end(), taken))
    return;

  const auto egg = stage::make<modelEgg>(
      {._id = id, .eggtype = type, .user_id = "visit", .house_id = house._id, .slot = slot, .noSave = true});
  egg->loaded = true;
  egg->name = textIn(record, "name", "???");
  egg->created = egg->updated = egg->cleanupdate = egg->sleepupdate = egg->foodupdate = egg->moodupdate =
      egg->energyupdate = egg->sweettick = wallTime();
  decodeStats(*egg, record);
  egg->visuals = decodeVisuals(partIn(record, "visuals"));
  if (auto& spots = partIn(record, "dirtspots"); spots.is_array())
    for (std::size_t zone = 0; zone < std::min(spots.size(), egg->dirts.size()); ++zone)
      egg->dirts[zone] = decodeDirt(spots[zone]);
  house.eggs.push_back(id);
  world.eggs[id] = egg;
}

Yard decodeYard(const json& slots, int number) {
  Yard yard;
  for (auto& one : slots) {
    const int slot = numberIn(one, "slot", 0);
    const auto kind = idFromEggTypeAndPersonality({numberIn(one, "type", 0), numberIn(one, "perst", 0)});
    const auto taken = [&](auto& other) { return other->slot == slot; };
    if (kind.empty() || !critterdata::getData(kind) || slot < 1 || slot > modelHouse::critMax ||
        std::any_of(yard.critters.begin(), yard.critters.end(), taken))
      continue;
    yard.critters.push_back(
        makeCritterData({.id = kind, .yard = number, .slot = slot, .x = offsetIn(one, "x"), .y = offsetIn(one, "y")}));
    yard.critters.back()->rewarded = true;
  }
  return yard;
}

std::shared_ptr<modelHouse> emptyHouse(const std::string& id, const std::string& type) {
  const auto house = stage::make<modelHouse>({._id = id, .user_id = "visit", .noSave = true});
  house->housetype = type;
  house->loaded = true;
  house->created = house->updated = wallTime();
  house->coins = 0;
  house->title = house->getHouseData().create.title;
  house->coinMultiplier = house->getHouseData().create.coinMultiplier;
  house->baskets = {1, 2, 3, 4, 5, 6};
  return house;
}

}  // namespace

json createSnapshot(const modelHouse& house) {
  json yards = json::array(), eggs = std::vector<json>(modelHouse::basketMax, json::object());
  for (auto& yard : house.backyard) yards.push_back(encodeYard(yard));
  const auto& held = APP->manager->home.eggs;
  for (auto id = house.eggs.rbegin(); id != house.eggs.rend(); ++id)
    if (const auto egg = held.find(*id); egg != held.end())
      if (const int slot = egg->second->slot; slot >= 1 && slot <= modelHouse::basketMax)
        eggs[static_cast<std::size_t>(slot - 1)] = encodeEgg(*egg->second);
  return {{"_id", house._id},
          {"housetype", house.getHouseData().index},
          {"goldenBaskets", house.goldenBaskets},
          {"backyard", yards},
          {"eggs", eggs}};
}

json ownSnapshots() {
  json all = json::array();
  const auto& home = APP->manager->home;
  for (auto& name : home.housenames)
    if (const auto house = home.houses.find(name);
        house != home.houses.end() && house->second->getHouseData().index > 0)
      all.push_back(createSnapshot(*house->second));
  return all;
}

int sharedBasket(const modelEgg& egg, const modelHouse& house) {
  return egg.slot + (house.getHouseData().index - 1) * modelHouse::basketMax;
}

std::vector<std::shared_ptr<VisualEntry>> decodeVisuals(const json& list) {
  std::vector<std::shared_ptr<VisualEntry>> worn;
  for (auto& entry : list) {
    if (worn.size() == mostVisuals) break;
    if (auto one = decodeVisual(entry)) worn.push_back(std::move(one));
  }
  return worn;
}

void loadFromSnapshot(playerWorld& world, const json& snapshot) {
  const std::string type = nameAt(HouseData().HouseTypeLookup, numberIn(snapshot, "housetype", 0));
  std::string id = idIn(snapshot);
  if (type.empty() || id.empty()) return;
  if (type != "standard" && !id.starts_with(type)) id = type + id;
  for (auto& [name, other] : world.houses)
    if (name == id || other->housetype == type) return;

  const auto house = emptyHouse(id, type);
  const json& golden = partIn(snapshot, "goldenBaskets");
  for (int basket : house->baskets)
    if (std::find(golden.begin(), golden.end(), basket) != golden.end()) house->goldenBaskets.push_back(basket);
  for (auto& egg : partIn(snapshot, "eggs")) loadEgg(world, *house, egg);
  std::vector<Yard> yards;
  for (auto& slots : partIn(snapshot, "backyard"))
    if (slots.is_array() && yards.size() < mostYards)
      yards.push_back(decodeYard(slots, static_cast<int>(yards.size()) + 1));
  if (!yards.empty()) house->backyard = std::move(yards);
  world.housenames.push_back(id);
  world.houses[id] = house;
}
