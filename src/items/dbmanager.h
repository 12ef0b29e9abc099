// All items, `APP->items`. Screens say which tables are on offer; a single item is found whatever they said.
#pragma once
#include <set>
#include "data/dbtable.h"

class ItemBase;
class modelHouse;
struct InventoryRecord;

class dbmanager {
 public:
  /// Reads the tables; throws a dataError for one that does not fit.
  dbmanager();
  dbmanager(const dbmanager&) = delete;
  dbmanager& operator=(const dbmanager&) = delete;

  /// Puts tables on offer, with `reset` only these. Names of no table are passed over.
  void load(const std::vector<std::string>& names, bool reset = false);
  void unload(const std::string& name) { offered.erase(name); }
  void unload() { offered.clear(); }
  bool isLoaded(const std::string& name) const { return offered.contains(name); }

  /// From the tables on offer, or only from the named one of them.
  std::shared_ptr<const ItemDef> getById(const std::string& id, const std::string& table = {}) const;
  /// The item with what the player's house holds of it.
  std::shared_ptr<ItemBase> getItem(const std::string& id) const;
  /// Every row on offer whose type shares a bit with `mask`.
  itemRowList getByType(unsigned mask) const;
  /// The rows of what a house holds, in its order. Without those that `getById` does not find. Nothing in the
  /// game calls it.
  itemRowList getItems(const std::vector<std::shared_ptr<InventoryRecord>>& records,
                       const std::string& table = {}) const;
  /// Every item on offer that has one of the named types, joined to what the house holds of it.
  std::vector<std::shared_ptr<ItemBase>> getByNames(const std::vector<std::string>& types,
                                                    const std::shared_ptr<modelHouse>& house = {}) const;

  /// The worn item with this number; nothing for a number that stands for none.
  std::shared_ptr<const ItemDef> clothesByIndex(int index) const;
  /// Tells the log which worn item's `index` is not its place in `lookup`.
  void checkClothesTables() const;

 private:
  void numberClothes();

  std::set<std::string> offered;
  std::vector<std::shared_ptr<const ItemDef>> lookup;  // clothes by their numbers, from 1
};
