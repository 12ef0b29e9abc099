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
/// Goes on from the player who is visited to the next one (see `nextVisit`), and tells the listener who was reached.
void visitNextUser(const userChangedListener& changed = {});
/// The player after this one in the mode's list; nothing when the list holds nobody to be visited.
std::optional<visitWish> nextVisit(const visitWish& last);
/// The visit under way.
visitWish currentVisit();

/// Takes the train to a screen of the player's own: "vSocial" is the station. A visit ends on the way.
void rideTo(const std::string& view);
/// The visited player's, or else the player's own. Without `atStandardHouse` the wheel stands where it stood last.
void openNeighbourhood(bool atStandardHouse = true);
