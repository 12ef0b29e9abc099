// The backyard of the current house for scripted plays:
//   get yards        who stands on each slot of each yard
//   set yards 96     so many creatures "c1", "c2" … stand there, slot by slot, their first gifts taken
//   set hatched 2    the egg in that basket has just hatched
#include "app/app.h"
#include "data/critterdata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "framework/inspector.h"

namespace {

modelHouse& house() {
  if (!APP->session.house) throw std::runtime_error("the player is in no house");
  return *APP->session.house;
}

json standing() {
  json all = json::array();
  for (auto& yard : house().backyard) {
    std::array<std::string, modelHouse::critMax> slots;
    for (auto& c : yard.critters) slots.at(static_cast<std::size_t>(c->slot - 1)) += c->name;
    all.push_back(slots);
  }
  return all;
}

void crowd(const inspector::path&, const json& count) {
  for (auto& yard : house().backyard) yard.critters.clear();
  for (int i = 0; i < count.get<int>(); ++i) {
    const std::string name = "c" + std::to_string(i + 1);
    const auto c = makeCritterData({.id = CDAT().at(static_cast<std::size_t>(i * 8 % critterdata::max())).id,
                                    .egg_id = name,
                                    .name = name,
                                    .yard = i / modelHouse::critMax + 1,
                                    .slot = i % modelHouse::critMax + 1});
    c->rewarded = true;
    c->timestamp = wallTime() + 3600;
    house().addCritter(c);
  }
}

void hatch(const inspector::path&, const json& basket) {
  const auto egg = house().getEggInBasket(basket);
  if (!egg) throw std::runtime_error("that basket is empty");
  APP->session.egg = egg;
  APP->session.critter =
      makeCritterData({.id = egg->kind(), .egg_id = egg->_id, .name = egg->name, .basketId = egg->slot});
}

const inspector::entry yardsOffered("yards", standing, crowd);
const inspector::entry hatchedOffered(
    "hatched", [] { return json(APP->session.critter != nullptr); }, hatch);

}  // namespace
