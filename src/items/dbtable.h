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

/// Throws a dataError for a table that does not fit.
dbtable readItemTable(const std::string& name);
