// What the parts of the dream game tell each other.
#pragma once
#include <string>

enum class bindleStyle { SMALL = 1, BIG, PERSONALITY, BOMB };

struct evtRopeSevered {
  bindleStyle style = bindleStyle::SMALL;
  int index = 0;       // of the segment at which it parted, from 1 at the sheep
  std::string person;  // of a personality bag
};

/// A load that was cut off has burst.
struct evtParticlesReleased {
  bindleStyle style = bindleStyle::SMALL;
  std::string person;
};

/// The categories of the physics bodies, by which they tell whom they meet.
namespace dreambody {
inline constexpr unsigned slicer = 1, sheep = 2, rope = 4, load = 8, wall = 16;
}
