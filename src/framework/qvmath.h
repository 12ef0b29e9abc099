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

template <class Rows>
long long totalWeight(const Rows& rows) {
  long long sum = 0;
  for (auto& row : rows) sum += row.weight;
  return sum;
}
/// The place in the list of the row on which a draw from 1 to the total weight falls.
template <class Rows>
std::size_t rowAt(const Rows& rows, long long draw) {
  std::size_t row = 0;
  while (row < rows.size() && draw > rows[row].weight) draw -= rows[row++].weight;
  return row;
}
/// Draws the place of a row, each as often as its weight says. The list's size when nothing in it has a weight.
template <class Rows>
std::size_t drawByWeight(const Rows& rows, stage::dice& dice = stage::random()) {
  return rowAt(rows, dice.whole(1, totalWeight(rows)));
}

/// Brings a list into any order.
template <class List>
void shuffle(List& list, stage::dice& dice = stage::random()) {
  for (auto i = std::ssize(list) - 1; i > 0; --i) std::swap(list.begin()[i], list.begin()[dice.whole(0, i)]);
}
