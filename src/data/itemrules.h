// What the saved models need of the item tables, which stand a floor higher. The items' room fills these in before the
// saves are read. Without them an item that the house does not hold yet can't be checked, and is refused.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>
#include "data/itemdef.h"

class ItemBase;
class modelHouse;

struct itemRules {
  /// The row of an item, whichever table holds it; `table` is where it is looked for first. Nothing when none does.
  /// Tables that were read for the question are given back.
  std::function<std::shared_ptr<const ItemDef>(const std::string& id, const std::string& table)> find;
  /// Every row of a table.
  std::function<std::vector<std::shared_ptr<const ItemDef>>(const std::string& table)> rows;
  /// Every item of the named types, joined to what the house holds of it.
  std::function<std::vector<std::shared_ptr<ItemBase>>(const std::shared_ptr<modelHouse>& house,
                                                       const std::vector<std::string>& types)>
      getByNames;
};
itemRules& itemrules();
