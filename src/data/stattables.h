// The egg types and personalities. Each type's stat table stands in assets/data/eggtypes.json, where a type only names
// what it does differently from the normal one.
#pragma once
#include <string>
#include <vector>
#include "data/eggbody.h"

/// To be called with `loadMoods`, before the first egg is made. Throws a dataError for a table that does not fit.
void loadStatTables();
/// Tells the log which type's `iconid` is not its place in `lookupTypes`.
void checkStatTables();

/// The stat table of a type; none when there is no such type.
const eggBody* findBody(const std::string& eggtype);
/// The egg types, each at the place of its `iconid`, which stands for the type between players.
const std::vector<std::string>& lookupTypes();

/// Places in the lists of types and of personalities, counted from 1; a type of 0 is none.
struct eggKind {
  int type = 0, perst = 1;
  bool operator==(const eggKind&) const = default;
};
/// What "cloudnerdy" is made of.
eggKind lookupEggTypeAndPersonality(const std::string& id);
/// Empty for numbers that stand for nothing.
std::string idFromEggTypeAndPersonality(eggKind kind);
