// The picture behind a screen, in a window that shows more than it covers: a `backdrop` grows, a `steadyBackdrop` keeps
// its size, as things have their places on it, and goes on beyond its edges as it ends there.
#pragma once
#include "framework/appsize.h"
#include "stage/image.h"

/// The file of a room's picture below art/menus/: NAME.png, else NAME.jpg.
std::string sceneryFile(const std::string& name);

class backdrop : public stage::image {
 public:
  struct Args {
    std::string file;
    bool stretches = false;  // only across
    double anchorY = .5;     // 1: it hangs over its lower edge
    double growsFrom = 1;    // the height that stays where it is: the ground, on which things stand; .5: the middle
    double whenWide = .82;   // no more in a window wider than the picture: there a ground begins, and roofs stay in it
    double aside = 0;        // how far right of its middle the place lies that stays where it is
    stage::place at{.x = AS::w50, .y = AS::sceneryY};
  };
  explicit backdrop(const Args& a);

 private:
  void fit();
  const bool stretches;
  const double growsFrom, whenWide, aside;
  const stage::point home;
};

class steadyBackdrop : public stage::group {
 public:
  struct Args {
    std::string file;
    stage::place at{.x = AS::w50, .y = AS::sceneryY};
  };
  explicit steadyBackdrop(const Args& a);
};
