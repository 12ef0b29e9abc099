// What the places tell each other and the rest of the game.
#pragma once
#include <memory>
#include <string>

class modelEgg;
class modelHouse;
struct CritterRecord;

/// A creature has a gift waiting. `houseid` is the house in whose backyard it lives.
struct critteritem {
  std::shared_ptr<CritterRecord> critter;
  std::string houseid;
};

/// Another place of the neighbourhood was chosen: 1 castle, 2 standard house, 3 haunted house, 4 station.
struct evtHouseViewChanged {
  int index = 0;
};

/// A creature has changed yards, or has left for the zoo.
struct evtCritterMoved {
  std::shared_ptr<modelHouse> house;
};

/// The player has taken a creature's gift.
struct newrewardtouched {};

/// The haunted house has been entered, and a ghost floats in it.
struct evtGhostInHouse {};

/// A dead egg lives again.
struct evtEggResurrected {
  std::shared_ptr<modelEgg> egg;
};
