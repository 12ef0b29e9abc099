// A picture behind a screen. It grows when the window shows more than it covers.
#pragma once
#include "stage/image.h"

/// The file of a room's picture below art/menus/: NAME.png, else NAME.jpg.
std::string sceneryFile(const std::string& name);

class backdrop : public stage::image {
 public:
  struct Args {
    std::string file;
    bool stretches = false;  // each way by itself, for what has no shapes that could suffer
    double anchorY = .5;     // 1: it hangs over its lower edge
    double growsFrom = 1;    // the height that stays where it is: the ground, on which things stand; .5: the middle
    stage::place at;
  };
  explicit backdrop(const Args& a);

 private:
  void fit();
  const bool stretches;
  const double growsFrom, home;
};
