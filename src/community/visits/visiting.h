// Journeys by train: to another player's houses for a ticket, on to the next player, and home again.
//   visitPlayer({.mode = kWyndholmVisitModeFriend, .UN = name});
// A journey that fails gives the ticket back, says why, and leaves the player where they were.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include "app/wyndholm.h"

struct visitWish {
  int mode = kWyndholmVisitModeRandomEgg;
  std::string UN, EID;  // whom, and which egg, where the mode asks for them
};
void visitPlayer(const visitWish& wish);

struct userChanged {
  int RID = 0;
  std::string UN;
};
using userChangedListener = std::function<void(const userChanged&)>;
/// During a visit: on to the next player of its kind. The listener hears of each one who is reached.
void visitNextUser(const userChangedListener& changed = {});
/// Who comes after a player in the list of the mode; nothing when it holds nobody to be visited.
std::optional<visitWish> nextVisit(const visitWish& last);
/// The visit under way.
visitWish currentVisit();

/// Takes the train to a screen of the player's own: "vSocial" is the station. A visit ends on the way.
void rideTo(const std::string& view);
/// Of the player who is visited, or the player's own; else the wheel stays on the place where it stood last.
void openNeighbourhood(bool atStandardHouse = true);
