// The life of a watched egg, one step after the other: needs wear down or sleep restores, changes are settled, health
// that has run out ends it, and a sweet spot earns coins. Times are seconds since the epoch.
#pragma once
#include "egg/watchedegg.h"

/// How much of the changes is told on the way. Through a long absence only those that lead into another band are, and
/// `tellRest` tells what is left over at its end.
struct eggNews {
  bool all = true;
  std::array<bool, bandedStats> untold{};
  void changed(const WatchedEgg& egg, eggstat stat, settled how);
  void tellRest(const WatchedEgg& egg);
};

/// Enters the changes that wait into the record.
void settleEgg(WatchedEgg& egg, eggNews& news);

/// Returns the coins that the step earned.
int stepEgg(WatchedEgg& egg, double t, eggNews& news);

/// Steps the egg through the time since its last save. Returns the coins that it earned meanwhile.
int catchUp(WatchedEgg& egg, double now);

/// Brings values that no life can have led to back into their range, and names them in the log.
void mendEgg(modelEgg& egg, double now);
