// Counts the clockwise circles in which food is carried around the creature.
#pragma once
#include <optional>
#include "stage/geometry.h"

class feedRing {
 public:
  explicit feedRing(stage::point centre = {}) : centre(centre) {}
  /// The middle of the ring, and its width.
  void setCirclePath(double radius = 170, double girth = 70);

  enum class outcome { off, turnedBack, going, circle };
  /// The food has moved here. What `off` and `turnedBack` mean for the count is the caller's to say.
  outcome carry(stage::point at);
  void reset();

  bool tracking() const { return last.has_value(); }
  bool circling() const { return travelled.has_value(); }
  int circles() const { return static_cast<int>(travelled.value_or(0) / 360); }

 private:
  stage::point centre;
  double inner = 135, outer = 205;
  std::optional<double> last;       // degrees: where the food has got to
  std::optional<double> travelled;  // since it began to go forward
};
