#include "data/critterdata.h"
#include <unordered_map>
#include "stage/clock.h"

const std::vector<CritterKind>& CDAT() {
  static const std::vector<CritterKind> kinds = [] {
    const std::string file = "data/critters.json";
    std::vector<CritterKind> all;
    fieldReader::read(readDataTree(file), all, file);
    for (std::size_t i = 0; i < all.size(); ++i) all[i].critterno = static_cast<int>(i);
    return all;
  }();
  return kinds;
}

const CritterKind* critterdata::getData(const std::string& id) {
  static const auto places = [] {
    std::unordered_map<std::string, const CritterKind*> map;
    for (auto& kind : CDAT())
      if (!map.emplace(kind.id, &kind).second) throw dataError("data/critters.json", kind.id + " stands there twice");
    return map;
  }();
  const auto it = places.find(id);
  return it == places.end() ? nullptr : it->second;
}

const CritterKind& critterdata::getRandomData() {
  return CDAT()[static_cast<std::size_t>(stage::random().whole(0, max() - 1))];
}

int critterdata::max() { return static_cast<int>(CDAT().size()); }
