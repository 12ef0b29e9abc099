// "imgSplash": a picture for a while, then the next view of the start-up list. The game's own list doesn't have it.
#pragma once
#include <string>

struct splashWish {
  std::string img;
  double imgscale = 1;
  double delay = 2500;  // milliseconds
};
