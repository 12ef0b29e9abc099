// A player who has come far: three full houses of dressed eggs, full backyards, every item, creature and badge.
#pragma once
#include "app/app.h"
#include "app/tuning.h"
#include "data/critterdata.h"
#include "data/dbtable.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "framework/inspector.h"
#include "stage/files.h"

namespace bench {

inline constexpr const char* eggKinds[] = {"fire", "cloud", "swamp", "crystal", "space", "dragon"};

/// Each has been an egg, and has left that egg's file.
inline void fillBackyard(const std::shared_ptr<modelHouse>& house) {
  for (int i = 0; i < modelHouse::yardMax * modelHouse::critMax; ++i) {
    const char* const type = eggKinds[i % 6];
    const auto egg =
        APP->manager->createEgg({.eggtype = type, .name = "c" + std::to_string(i + 1), .house = house, .basketid = 1});
    egg->status = eggstate::hatched;
    egg->save();
    house->removeEggById(egg->_id, true);
    const int yard = i / modelHouse::critMax + 1;
    if (yard > house->getNumYards()) house->addBackyard();
    const auto critter = makeCritterData(
        {.id = egg->kind(), .egg_id = egg->_id, .name = egg->name, .yard = yard, .slot = i % modelHouse::critMax + 1});
    critter->rewarded = true, critter->hasreward = true;
    house->addCritter(critter);
  }
}

inline void fillHouse(const std::string& type) {
  using inspector::set;
  const auto house = APP->manager->getHouseByType(type);
  fillBackyard(house);
  for (int slot = 1; slot <= 6; ++slot) {
    set("eggs.new", {{"name", "Bo"}, {"eggtype", eggKinds[slot - 1]}, {"slot", slot}, {"housetype", type}});
  }
  for (auto* table : {"food", "hygene", "books", "clothes"})
    for (auto& item : itemRows(table)) house->adjustItem(item->id, {.table = table, .count = 5, .uses = 1});
}

inline void comeFar() {
  using inspector::set, nlohmann::json;
  for (auto* type : {"standard", "enchanted", "haunted"}) fillHouse(type);
  json worn;
  for (auto* piece : {"iNormal", "mNormal", "stheart", "ontuxedo", "hrpigtails", "eysunglasses", "htwitch"})
    worn.push_back({piece, 0, 0, 0, 1});
  for (int egg = 1; egg <= 18; ++egg) set("eggs." + std::to_string(egg) + ".visuals", worn);
  json hatched, badges;
  for (auto& kind : CDAT()) hatched[kind.id] = 1;
  const json all = json::parse(stage::files::resource("data/badges.json").value());
  for (auto& [name, badge] : all.items()) badges[name] = {{"progress", badge["tasks"].back().value("goal", 1) - 1}};
  set("user.encyc.hatchedeggs", hatched);
  set("user.achievements", badges);
  set("user.coins", 500000);
  set("user.sess.tutAll", "done");
  set("user.wyndholm.userName", "Tobo");
  for (auto* seen : {"notificationMessage", "eggLaunchMessage", "seenShakeMessage", "shookYard"})
    set(std::string("store.") + seen, 1);
  for (auto* answered : {"store.reviewed", "store.liked"}) set(answered, "paid");
  set("store.eula", B.eulaVersion);
  for (auto* told : {"store.disablesignin", "store.HauntedDefaultHomePopupViewed"}) set(told, true);
}

}  // namespace bench
