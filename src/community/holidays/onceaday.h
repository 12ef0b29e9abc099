// Some things a visitor may do only once a day at each house: they are noted with its "door" and the day.
#pragma once
#include <string>
#include "app/app.h"
#include "data/eggmanager.h"
#include "stage/clock.h"

/// Days since the epoch. They change at midnight UTC, at the same moment for all players.
inline int dayNumber() { return static_cast<int>(stage::clock::wall() / 86400); }

inline std::string doorOf(const std::string& player, const std::string& houseType) { return player + houseType; }
inline std::string visitedDoor(const std::string& houseType) { return doorOf(APP->manager->visit->UN, houseType); }
