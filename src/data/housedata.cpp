#include "data/housedata.h"
#include "framework/timestamp.h"

const HouseTables& HouseData() {
  static const HouseTables tables = [] {
    const std::string file = "data/htypes.json";
    auto t = readData<HouseTables>(file);
    for (auto& [name, row] : t.HTYPES) row.name = name;
    if (!t.HTYPES.contains("standard")) throw dataError(file + ".HTYPES.standard", "is missing");
    auto named = t.HouseTypeLookup;
    for (auto& house : t.HPREMADE) {
      named.push_back(house.name);
      for (auto& date : {house.from, house.to})
        if (!date.empty() && !makeTimeStamp(date))
          throw dataError(file + ".HPREMADE." + house.name, "has no such date: " + date);
    }
    for (auto& name : named)
      if (!t.HTYPES.contains(name)) throw dataError(file, "names the house type " + name + ", which there is not");
    return t;
  }();
  return tables;
}

bool premadeHouse::isGivenAt(std::int64_t now) const {
  return (from.empty() || now >= makeTimeStamp(from)) && (to.empty() || now < makeTimeStamp(to));
}

const HouseType& houseType(const std::string& name) {
  const auto& types = HouseData().HTYPES;
  const auto it = types.find(name);
  return it == types.end() ? types.at("standard") : it->second;
}
