// What stands on one place of the neighbourhood's wheel: a house, the station, or the free plot for a further house.
#pragma once
#include <memory>
#include <string>
#include <vector>
#include "data/housedata.h"

class modelHouse;
struct playerWorld;

struct nhoodLot {
  std::shared_ptr<modelHouse> house;
  std::string place;  // "station" or "new" when it is no house

  const HouseType& type() const;
  /// Its art in this month. A piece that every place has and that is missing is a fault of the data.
  template <class T>
  const T& art(bySeason<T> HouseState::*what, const char* name) const {
    const T* found = houseArt(type(), state(), what, month());
    if (!found) missing(name);
    return *found;
  }
  const artEntry& ground() const;
  /// The moon over the house, a crescent unless it is full. None for most houses.
  const artEntry* getHouseMoonImage() const;

 private:
  houseState state() const { return place == "new" ? &HouseType::new_ : &HouseType::normal; }
  static const std::string& month();
  [[noreturn]] void missing(const char* name) const;
};

/// In their order on the wheel: castle, standard house, haunted house, station, then the houses built later.
std::vector<nhoodLot> nhoodLots(const playerWorld& world);
