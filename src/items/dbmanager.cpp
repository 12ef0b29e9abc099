#include "items/dbmanager.h"
#include "app/app.h"
#include "data/dbtypes.h"
#include "data/itemrules.h"
#include "data/modelhouse.h"
#include "framework/log.h"
#include "items/itembase.h"

namespace {

/// A record may have come with uses of several pieces.
void countUses(const ItemDef& def, InventoryRecord& record) {
  if (def.uses <= 1) {
    record.uses = 1;
  } else if (record.uses > def.uses) {
    const int pieces = (record.uses - 1) / def.uses;
    record.count += pieces;
    record.uses -= pieces * def.uses;
  }
}

}  // namespace

dbmanager::dbmanager() {
  for (std::size_t i = 0; i < itemTables; ++i) {
    dbtable next = readItemTable(std::string(DBTypes::names[i]));
    for (auto& row : next.rows)
      for (auto& other : tables)
        if (other.getById(row->id))
          throw dataError("data/items/" + next.name + ".json.rows." + row->id,
                          "stands in the table " + other.name + ", too");
    tables.push_back(std::move(next));
  }
  numberClothes();

  auto& rules = itemrules();
  rules.find = [this](const std::string& id, const std::string&) { return find(id); };
  rules.rows = [this](const std::string& name) { return rows(name); };
  rules.getByNames = [this](const std::shared_ptr<modelHouse>& house, const std::vector<std::string>& types) {
    return getByNames(types, house);
  };
}

dbmanager::~dbmanager() { itemrules() = {}; }

void dbmanager::numberClothes() {
  const auto& clothes = rows("clothes");
  lookup.resize(clothes.size());
  for (auto& row : clothes) {
    const auto place = static_cast<std::size_t>(row->index - 1);
    if (place >= lookup.size() || lookup[place])
      throw dataError("data/items/clothes.json.rows." + row->id + ".index",
                      "should be a number of its own, counted from 1 without gaps");
    lookup[place] = row;
  }
}

const dbtable* dbmanager::table(const std::string& name) const {
  const auto it = std::find_if(tables.begin(), tables.end(), [&](auto& t) { return t.name == name; });
  return it == tables.end() ? nullptr : &*it;
}

const std::vector<std::shared_ptr<const ItemDef>>& dbmanager::rows(const std::string& name) const {
  static const std::vector<std::shared_ptr<const ItemDef>> none;
  const dbtable* t = table(name);
  return t ? t->rows : none;
}

void dbmanager::load(const std::vector<std::string>& names, bool reset) {
  if (reset) unload();
  for (auto& name : names)
    if (table(name)) offered.insert(name);
}

std::shared_ptr<const ItemDef> dbmanager::getById(const std::string& id, const std::string& from) const {
  if (!from.empty() && !isLoaded(from)) {
    Log::info("dbmanager:getById({},{}): not enough data loaded to finish query!", id, from);
    return nullptr;
  }
  for (auto& t : tables)
    if (isLoaded(t.name) && (from.empty() || t.name == from))
      if (auto row = t.getById(id)) return row;
  return nullptr;
}

std::shared_ptr<const ItemDef> dbmanager::find(const std::string& id) const {
  for (auto& t : tables)
    if (auto row = t.getById(id)) return row;
  Log::error("Unable to load item {}", id);
  return nullptr;
}

std::shared_ptr<ItemBase> dbmanager::getItem(const std::string& id) const {
  const auto row = find(id);
  if (!row) return nullptr;
  const auto house = APP ? APP->session.house : nullptr;
  return std::make_shared<ItemBase>(row, house ? house->getItem(id) : nullptr, house);
}

std::vector<std::shared_ptr<ItemBase>> dbmanager::getByNames(const std::vector<std::string>& types,
                                                             const std::shared_ptr<modelHouse>& house) const {
  unsigned mask = 0;
  for (auto& name : types) mask |= DBTypes::named(name);
  std::vector<std::shared_ptr<ItemBase>> items;
  for (auto& t : tables) {
    if (!isLoaded(t.name) || !(t.types & mask)) continue;
    for (auto& row : t.rows) {
      if (!(row->type & mask)) continue;
      const auto record = house ? house->getItem(row->id) : nullptr;
      if (record) countUses(*row, *record);
      items.push_back(std::make_shared<ItemBase>(row, record, house));
    }
  }
  return items;
}

std::shared_ptr<const ItemDef> dbmanager::clothesByIndex(int index) const {
  const auto place = static_cast<std::size_t>(index - 1);
  return place < lookup.size() ? lookup[place] : nullptr;
}
