// Small sums and draws.
#pragma once
#include <cmath>
#include <utility>
#include "stage/clock.h"

/// As the game rounds everywhere: halves go up, also below zero.
inline double roundUp(double x, int places = 0) {
  const double k = std::pow(10., places);
  return std::floor(x * k + .5) / k;
}

/// Brings a list into any order.
template <class List>
void shuffle(List& list, stage::dice& dice = stage::random()) {
  for (auto i = std::ssize(list) - 1; i > 0; --i) std::swap(list.begin()[i], list.begin()[dice.whole(0, i)]);
}
