// Small vectors: places with a height, pushes, and the ranges from which they are drawn.
#pragma once
#include <array>
#include <cmath>
#include "stage/clock.h"
#include "stage/geometry.h"

template <std::size_t N>
struct qvVector : std::array<double, N> {
  qvVector operator+(const qvVector& o) const {
    return each([&](std::size_t i) { return (*this)[i] + o[i]; });
  }
  qvVector operator-(const qvVector& o) const { return *this + -o; }
  qvVector operator-() const { return *this * -1; }
  qvVector operator*(double k) const {
    return each([&](std::size_t i) { return (*this)[i] * k; });
  }
  qvVector operator*(const qvVector& o) const {
    return each([&](std::size_t i) { return (*this)[i] * o[i]; });
  }
  double dot(const qvVector& o) const {
    double sum = 0;
    for (const double part : *this* o) sum += part;
    return sum;
  }
  /// The same direction, 1 long; of nothing, no numbers.
  qvVector normalize() const { return *this * (1 / std::sqrt(dot(*this))); }
  /// Of the first three parts.
  qvVector cross(const qvVector& o) const {
    const qvVector& a = *this;
    return {a[1] * o[2] - a[2] * o[1], a[2] * o[0] - a[0] * o[2], a[0] * o[1] - a[1] * o[0]};
  }
  /// Each part a whole number from this one's to the other's, both included; where they are equal, that one as it is.
  qvVector random(const qvVector& high) const {
    return each([&](std::size_t i) {
      const double low = (*this)[i];
      if (low == high[i]) return low;
      return static_cast<double>(stage::random().whole(std::llround(low), std::llround(high[i])));
    });
  }

 private:
  template <class F>
  static qvVector each(F part) {
    qvVector out;
    for (std::size_t i = 0; i < N; ++i) out[i] = part(i);
    return out;
  }
};

using qvVector2 = stage::point;
using qvVector3 = qvVector<3>;
using qvVector4 = qvVector<4>;
