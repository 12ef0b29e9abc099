// An arrow that points along the wind, and above it a small egg that spins faster as the wind grows. It stands by the
// arrow's middle.
#pragma once
#include "stage/image.h"

using namespace stage;

class windVane : public group {
 public:
  explicit windVane(const Args& a);

  const std::shared_ptr<sprite> arrow, spinner;

  void pointTo(double direction);
  /// Turns the egg on for so long. `strength` is the wind's speed as a share of the highest that can be drawn.
  void spin(double ms, double strength);

 private:
  double turns = 3. / 16;
};
