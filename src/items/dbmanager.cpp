#include "items/dbmanager.h"
#include "app/app.h"
#include "data/dbtypes.h"
#include "data/modelhouse.h"
#include "framework/log.h"
#include "items/itembase.h"

dbmanager::dbmanager() { numberClothes(); }

void dbmanager::numberClothes() {
  for (auto& row : itemRows("clothes")) {
    if (row->index < 1 || clothesByIndex(row->index))
      throw dataError("data/items/clothes.json.rows." + row->id + ".index",
                      "should be a number of its own, counted from 1");
    const auto place = static_cast<std::size_t>(row->index - 1);
    if (place >= lookup.size()) lookup.resize(place + 1);
    lookup[place] = row;
  }
}

void dbmanager::load(const std::vector<std::string>& names, bool reset) {
  if (reset) unload();
  for (auto& name : names)
    if (!itemRows(name).empty()) offered.insert(name);
}

std::shared_ptr<const ItemDef> dbmanager::getById(const std::string& id, const std::string& from) const {
  if (!from.empty() && !isLoaded(from)) {
    const std::string stars = "************";
    const auto what = prints("dbmanager:getById({},{},{}): not enough data loaded to finish query!", id, from, false);
    for (auto& line : {stars, stars, what, stars, stars}) Log::info("{}", line);
    return nullptr;
  }
  for (auto& t : ItemData())
    if (isLoaded(t.name) && (from.empty() || t.name == from))
      if (auto row = t.getById(id)) return row;
  return nullptr;
}

std::shared_ptr<ItemBase> dbmanager::getItem(const std::string& id) const {
  const auto row = loadDatabaseForId(id);
  if (!row) return nullptr;
  const auto house = APP ? APP->session.house : nullptr;
  return std::make_shared<ItemBase>(row, house ? house->getItem(id) : nullptr, house);
}

itemRowList dbmanager::getByType(unsigned mask) const {
  itemRowList all;
  for (auto& t : ItemData())
    if (isLoaded(t.name)) std::ranges::copy(t.getByType(mask), std::back_inserter(all));
  return all;
}

itemRowList dbmanager::getItems(const std::vector<std::shared_ptr<InventoryRecord>>& records,
                                const std::string& table) const {
  itemRowList all;
  for (auto& record : records)
    if (auto row = getById(record->id, table)) all.push_back(std::move(row));
  return all;
}

std::vector<std::shared_ptr<ItemBase>> dbmanager::getByNames(const std::vector<std::string>& types,
                                                             const std::shared_ptr<modelHouse>& house) const {
  unsigned mask = 0;
  for (auto& name : types) mask |= DBTypes::named(name);
  std::vector<std::shared_ptr<ItemBase>> items;
  for (auto& row : getByType(mask)) {
    const auto record = house ? house->getItem(row->id) : nullptr;
    if (record) foldUses(*row, *record);
    items.push_back(std::make_shared<ItemBase>(row, record, house));
  }
  return items;
}

std::shared_ptr<const ItemDef> dbmanager::clothesByIndex(int index) const {
  const auto place = static_cast<std::size_t>(index - 1);
  return place < lookup.size() ? lookup[place] : nullptr;
}

void dbmanager::checkClothesTables() const {
  Log::debug("Checking stat tables and lookups");
  int errors = 0;
  for (std::size_t i = 0; i < lookup.size(); ++i) {
    const int place = static_cast<int>(i) + 1;
    if (!lookup[i] || lookup[i]->index == place) continue;  // some numbers stand for nothing
    Log::debug("Clothes DB index for {} doesn't match index {} in lookup table", lookup[i]->id, place);
    ++errors;
  }
  Log::debug("Errors found in clothes database: {}", errors);
}
