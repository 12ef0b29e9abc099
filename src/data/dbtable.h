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

struct dbtable {
  std::string name;
  unsigned types = 0;  // of all its rows
  std::vector<std::shared_ptr<const ItemDef>> rows;

  std::shared_ptr<const ItemDef> getById(std::string_view id) const;
};

/// All tables, read when they are first asked for. Throws a dataError for one that does not fit.
const std::vector<dbtable>& ItemData();
/// Whichever table holds it. Nothing, after a line in the log, for an item that there is not.
std::shared_ptr<const ItemDef> findItem(const std::string& id);
const std::vector<std::shared_ptr<const ItemDef>>& itemRows(const std::string& table);
