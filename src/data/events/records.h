// What the player's eggs, houses and purse tell the rest of the game.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include "data/eggstats.h"

class modelEgg;
class modelHouse;
struct CritterRecord;
struct ItemDef;

/// Coins to be shown: the house's, or the player's own when there is no house.
struct coinupdate {
  std::int64_t coins = 0;
  std::optional<std::int64_t> delta;  // absent when they are only shown
  std::shared_ptr<modelHouse> house;
  std::string customsrc;  // says where the coins come from ("minigame")
  double delay = 0;       // milliseconds before a gain is shown
  bool nohide = false;
};
struct evtCoinsEarned {
  std::int64_t numCoins = 0;
  std::string house;  // its type
};
struct evtCoinsUpdated {
  std::int64_t numCoins = 0;
  std::string house;  // its type; empty for the player's own coins
};

/// News of an egg: its status, its lock or a reward, one at a time. Who pays the reward sets `claimed`.
struct eggStatus {
  std::shared_ptr<modelEgg> egg;
  std::optional<eggstate> status;
  std::optional<bool> locked;
  int reward = 0;
  bool claimed = false;
};
struct evtEggAttribute {
  std::shared_ptr<modelEgg> egg;
  eggstat stat;
  double delta = 0;
};
struct evtItemUsed {
  std::shared_ptr<modelEgg> egg;
  const ItemDef& item;
};
struct evtItemRemoved {
  std::shared_ptr<modelEgg> egg;
  const ItemDef& item;
};
struct evtEggAwakened {
  std::shared_ptr<modelEgg> egg;
  bool forced = false;  // before it was rested
};
struct evtEggAsleep {
  std::shared_ptr<modelEgg> egg;
};
/// Every 15 seconds while an egg is watched, for the badges.
struct evtAchUpdateEgg {
  std::shared_ptr<modelEgg> egg;
};
struct evtCritterAdded {
  std::shared_ptr<modelHouse> house;
  std::shared_ptr<CritterRecord> critter;
};

/// The player's saves are about to be replaced, and have been: whoever holds on to a user, a house or an egg lets go
/// and looks again.
struct evtSavesReplacing {};
struct evtSavesReplaced {};

/// The player has switched cloud save on: what was earned is reported to the platform again.
struct evtCloudsaveOn {};

/// The game goes to sleep: whoever has something to remind the player of schedules it now.
struct evtScheduleNotifications {};
