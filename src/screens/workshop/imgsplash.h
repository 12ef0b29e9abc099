// "imgSplash": a picture for a while, then the next view of the start-up list.
#pragma once
#include <string>

struct splashWish {
  std::string img;
  double imgscale = 1;
  double delay = 2500;  // milliseconds
};
