// When an egg feels well: the range around each stat's sweet spot, and what follows from leaving it.
#pragma once
#include <string>
#include <vector>
#include "data/eggbody.h"

class modelEgg;

/// The values of a stat at which the egg feels well.
struct comfortRange {
  explicit comfortRange(const StatSpec& s) : low(s.step(s.baseidx + 1).val), high(s.step(s.baseidx - 1).val) {}
  double low, high;
  bool contains(double value) const { return value >= low && value <= high; }
};

/// Why the egg can't play a minigame: the token of a text and a picture of art/minigames/statuscheck/.
struct complaint {
  std::string token, icon;
};
std::vector<complaint> complaintsOf(const modelEgg& egg);

/// Half its health is gone, and at least two of its needs are off.
bool inBadWay(const modelEgg& egg);
