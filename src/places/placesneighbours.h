// What the places ask of rooms that stand higher. Each fills in its own when the game starts; what nobody has filled in
// is not there yet, and the places do without.
#pragma once
#include <functional>
#include <string>

struct placesNeighbours {
  /// The phase of the moon now: "full", "last", "new" or "first".
  std::function<std::string()> moonPhase;
  /// Whether the first-play tutorial still leads the player: the neighbourhood's wheel then stands still.
  std::function<bool()> firstPlay;
};
placesNeighbours& placesneighbours();

inline std::string moonPhase() { return placesneighbours().moonPhase ? placesneighbours().moonPhase() : "new"; }
inline bool inFirstPlay() { return placesneighbours().firstPlay && placesneighbours().firstPlay(); }
