// The item tables. Each stands in assets/data/items/ under its name: what its rows have in common, and the rows by
// their ids. Rows are read once and shared.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>
#include "data/itemdef.h"

/// The tables' names are those of the first eight types.
inline constexpr std::size_t itemTables = 8;

using itemRowList = std::vector<std::shared_ptr<const ItemDef>>;

struct dbtable {
  std::string name;
  unsigned types = 0;  // those of all rows together
  itemRowList rows;

  std::shared_ptr<const ItemDef> getById(std::string_view id) const;
  /// The rows whose type shares a bit with `mask`.
  itemRowList getByType(unsigned mask) const;
};

/// All tables, read when they are first asked for. Throws a dataError for one that does not fit.
const std::vector<dbtable>& ItemData();
/// Looks through all tables. Nothing, after a line in the log, for an unknown item.
std::shared_ptr<const ItemDef> loadDatabaseForId(const std::string& id);
/// The name of the table in which an item with such an id usually stands.
std::string loadItemDatabaseForItem(std::string_view id);
/// An empty table for an unknown name.
const dbtable& itemTable(std::string_view name);
inline const itemRowList& itemRows(std::string_view table) { return itemTable(table).rows; }
