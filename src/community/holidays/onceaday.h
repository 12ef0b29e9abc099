// What a visitor may do once a day at each house is noted by door and day.
#pragma once
#include <string>
#include "app/app.h"
#include "data/eggmanager.h"
#include "stage/clock.h"

/// Since the epoch: days change at midnight UTC, at once for all players.
inline int dayNumber() { return static_cast<int>(stage::clock::wall() / 86400); }

inline std::string doorOf(const std::string& player, const std::string& houseType) { return player + houseType; }
inline std::string visitedDoor(const std::string& houseType) { return doorOf(APP->manager->visit->UN, houseType); }
