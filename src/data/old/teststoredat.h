// Full shelves for trying out the shop of the game's first design. No player reaches them.
#pragma once
#include <map>
#include <string>
#include <vector>
#include "framework/fields.h"

/// An item of `itemmanager` by its id, or a bare icon with its type.
struct testStock {
  std::string id, icon, type;
  int times = 1;

  template <class F>
  void fields(F& f) {
    f("times", times);
    f.maybe("id", id);
    f.maybe("icon", icon);
    f.maybe("type", type);
  }
};

/// By category, each piece an entry of its own.
inline std::map<std::string, std::vector<testStock>> teststoredat() {
  const std::string file = "data/old/teststore.json";
  std::map<std::string, std::vector<testStock>> rows, data;
  fieldReader::read(readDataTree(file), rows, file);
  for (auto& [category, stocks] : rows)
    for (auto& stock : stocks)
      data[category].insert(data[category].end(), static_cast<std::size_t>(stock.times), stock);
  return data;
}
