#include "places/nhood/lot.h"
#include "app/app.h"
#include "app/tuning.h"
#include "app/wheelorder.h"
#include "data/eggmanager.h"
#include "data/modelhouse.h"
#include "framework/lvutil.h"
#include "seasons/moonphases.h"

namespace {
constexpr std::size_t most = 8;  // places on the wheel
}

const std::string& nhoodLot::month() { return APP->session.houseMonth; }

const HouseType& nhoodLot::type() const {
  return house ? house->getHouseData() : houseType(place == "new" ? "expanded" : place);
}

void nhoodLot::missing(const char* name) const {
  throw std::logic_error(prints("No {} info for {} house", name, house ? house->housetype : place));
}

const artEntry& nhoodLot::ground() const {
  for (const HouseType* t : {&type(), &houseType("standard")})
    if (const auto* art = t->bgs.at(month())) return *art;
  missing("ground");
}

const artEntry* nhoodLot::getHouseMoonImage() const {
  return houseArt(type(), moonPhase() == "full" ? state() : &HouseType::offphase, &HouseState::moon, month());
}

std::vector<nhoodLot> nhoodLots(const playerWorld& world) {
  std::vector<nhoodLot> lots;
  const auto housesOf = [&](const std::string& type) {
    std::vector<nhoodLot> found;
    for (auto& name : world.housenames)
      if (const auto it = world.houses.find(name); it != world.houses.end() && it->second->housetype == type)
        found.push_back({.house = it->second});
    return found;
  };
  for (auto type : wheelOrder::houses) {
    const auto found = housesOf(type);
    if (found.empty()) break;
    lots.push_back(found.back());
  }
  lots.push_back({.place = "station"});
  for (auto& later : housesOf("expanded"))
    if (lots.size() < most) lots.push_back(later);
  if (B.nhoodExpandHouses && lots.size() < most) lots.push_back({.place = "new"});
  return lots;
}
