#include "data/old/itemmanager.h"
#include "framework/log.h"

itemmanager::itemmanager() {
  const std::string file = "data/old/items.json";
  fieldReader::read(readDataTree(file), tables, file);
  for (auto& [type, table] : tables)
    for (auto& [name, item] : table) item.type = type;
}

const oldItem* itemmanager::getItem(const std::string& id) const {
  const auto dot = id.find('.');
  if (dot == std::string::npos) {
    Log::warn("ItemManager: tried to get invalid item id\"{}\"", id);
    return nullptr;
  }
  const auto table = tables.find(id.substr(0, dot));
  if (table == tables.end()) {
    Log::error("Invalid item type\"{}\"", id.substr(0, dot));
    return nullptr;
  }
  const auto item = table->second.find(id.substr(dot + 1));
  return item == table->second.end() ? nullptr : &item->second;
}
