#include "framework/spring.h"
#include <cmath>
#include "stage/clock.h"

void qvSpring::update() {
  const double dt = stage::frameTime / 1000 * t;
  fx -= vx * d;
  vx += fx * dt;
  cv += vx * dt;
  fx = (tv - cv) * k;
  if (autoSnap && isClose(autoSnapV)) {
    done = true;
    snap(tv);
  }
  if (target) target(cv);
}

bool qvSpring::isClose(double within) const {
  return std::abs(vx) < within && std::abs(cv - tv) < within && std::abs(fx) < within;
}
