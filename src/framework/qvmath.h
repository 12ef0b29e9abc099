// Rounding as the game does it everywhere: halves go up, also below zero.
#pragma once
#include <cmath>

inline double roundUp(double x, int places = 0) {
  const double k = std::pow(10., places);
  return std::floor(x * k + .5) / k;
}
