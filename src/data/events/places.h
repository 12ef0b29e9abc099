// What the places tell each other and the rest of the game.
#pragma once
#include <memory>
#include <string>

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
