// What the places ask of rooms that stand higher. Each fills in its own when the game starts; what nobody has filled in
// is not there yet, and the places do without.
#pragma once
#include <functional>
#include <string>

struct placesNeighbours {
  /// Whether the first-play tutorial still leads the player: the neighbourhood's wheel then stands still.
  std::function<bool()> firstPlay;
};
placesNeighbours& placesneighbours();

inline bool inFirstPlay() { return placesneighbours().firstPlay && placesneighbours().firstPlay(); }
