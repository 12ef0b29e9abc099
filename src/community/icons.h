// The pictures by which the community shows players and eggs. Their numbers travel between players: no row ever moves.
#pragma once
#include <string>
#include <vector>
#include "stage/geometry.h"

struct iconDef {
  std::string img;
  double scale = 1;
  std::string key;  // the egg type; of an avatar the kind of creature that unlocks it
};
struct iconInfo {
  const iconDef* def = nullptr;  // none for a number that stands for nothing
  bool trophy = false;
};

inline constexpr int trophyMark = 500;  // added to the avatar of a player who holds the trophy

const std::vector<iconDef>& getEggIconDefs();
const std::vector<iconDef>& getAvatarIconDefs();
iconInfo getEggIconInfo(int number);
iconInfo getAvatarInfo(int number);

/// The station in a month, "m01" to "m12".
struct stationArt {
  std::string background, sign, avatarOverlay, signButton;
  stage::color ink;
};
stationArt stationArtOf(const std::string& month);

inline constexpr stage::color communityInk{.314f, .118f, .118f};
