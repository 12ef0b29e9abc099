#include "data/housedata.h"

const HouseTables& HouseData() {
  static const HouseTables tables = [] {
    const std::string file = "data/htypes.json";
    auto t = readData<HouseTables>(file);
    for (auto& [name, row] : t.HTYPES) row.name = name;
    if (!t.HTYPES.contains("standard")) throw dataError(file + ".HTYPES.standard", "is missing");
    for (auto& list : {t.HPREMADE, t.HouseTypeLookup})
      for (auto& name : list)
        if (!t.HTYPES.contains(name)) throw dataError(file, "names the house type " + name + ", which there is not");
    return t;
  }();
  return tables;
}

const HouseType& houseType(const std::string& name) {
  const auto& types = HouseData().HTYPES;
  const auto it = types.find(name);
  return it == types.end() ? types.at("standard") : it->second;
}
