// How the player carries the egg: by turning and tipping the device, or with the arrow keys.
#pragma once
#include <set>
#include <string>
#include "stage/stage.h"

/// What the player does in one frame.
struct carrying {
  double angle = 0;  // degrees by which the device is turned, clockwise
  double pace = 0;   // from the slowest walk to the fastest, 0 to 1
};

/// 0 up to `from`, 1 from `to` on.
double shareBetween(double value, double from, double to);

/// Smooths the device's readings. It steers alike whichever long side is down.
class tiltFilter {
 public:
  void read(const stage::accelerometer& sample);
  double controlAngle() const;
  /// 0 when upright or tipped forward, -90 when the screen faces up.
  double speedAngle() const;

  double forceX = 0, forceY = 0, forceZ = 0;
};

/// A key is down or not, so it has to be gentler than a hand: a tap nudges, holding pushes ever harder, and letting go
/// ends the push at once. Up and down set a pace that stays.
class arrowKeys {
 public:
  /// False for any other key.
  bool press(const std::string& key, bool down);
  void step(double ms);

  carrying now;

 private:
  int direction(const char* less, const char* more) const { return held.contains(more) - held.contains(less); }
  std::set<std::string> held;
};

struct steering {
  tiltFilter tilt;
  arrowKeys keys;
  carrying now() const;
};
