// How the ring of baskets turns: under the finger, and on by itself until it has slowed down. Angles are degrees; a
// basket at 90 stands in front.
#pragma once
#include <deque>
#include <optional>
#include <string>
#include "stage/geometry.h"

class basketRing {
 public:
  basketRing(const std::string& housetype, double rot);

  static constexpr double minclickdist = 600;  // the square of the way after which a touch is a drag

  struct stand {
    double sx = 0, sy = 0;  // -1 to 1: from left to right, from the back to the front
    stage::point at;
    double scale = 1;
    bool inFront() const { return std::abs(sx) < .38 && sy > 0; }
  };
  stand of(int basket) const;

  double rot() const { return angle; }
  void rotateToBasket(int n);
  /// Pushes a basket forward around the nearer side: the further back it stands, the harder.
  void nudge(int basket);

  bool held() const { return pulled.has_value(); }
  void stop() { vx = 0; }
  /// The finger is so far to the right of where it began.
  void pull(double dx);
  void release(bool thrown);
  void step(double seconds);

 private:
  stage::point centre, half;
  double angle, vx = 0;          // degrees per second
  std::optional<double> pulled;  // from this angle
  std::deque<double> samples;    // of the drag's last frames
};
