// Points, boxes, colours and the transforms between an object's own units and the content area.
#pragma once
#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

namespace stage {

/// Objects turn by degrees, sines take radians.
inline constexpr double DEG2RAD = std::numbers::pi / 180, RAD2DEG = 180 / std::numbers::pi;

struct point {
  double x = 0, y = 0;
  bool operator==(const point&) const = default;
  point operator+(point o) const { return {x + o.x, y + o.y}; }
  point operator-(point o) const { return {x - o.x, y - o.y}; }
  point operator*(double k) const { return {x * k, y * k}; }
  point operator*(point o) const { return {x * o.x, y * o.y}; }
  point operator-() const { return {-x, -y}; }
  double dot(point o) const { return x * o.x + y * o.y; }
  double length() const { return std::hypot(x, y); }
  /// The same direction, 1 long; of nothing, no number.
  point normalize() const { return *this * (1 / length()); }
};

/// An axis-aligned box. An empty one has no width and no height.
struct box {
  double left = 0, top = 0, right = 0, bottom = 0;
  bool operator==(const box&) const = default;
  double width() const { return right - left; }
  double height() const { return bottom - top; }
  point centre() const { return {(left + right) / 2, (top + bottom) / 2}; }
  bool contains(point p) const { return p.x >= left && p.x <= right && p.y >= top && p.y <= bottom; }
  bool meets(const box& o) const { return left <= o.right && o.left <= right && top <= o.bottom && o.top <= bottom; }
  static box nothing() {
    constexpr double far = std::numeric_limits<double>::infinity();
    return {far, far, -far, -far};
  }
  bool none() const { return left > right; }
  void add(point p) {
    left = std::min(left, p.x), right = std::max(right, p.x);
    top = std::min(top, p.y), bottom = std::max(bottom, p.y);
  }
  void add(const box& b) {
    if (b.none()) return;
    add(point{b.left, b.top});
    add(point{b.right, b.bottom});
  }
};

/// Parts from 0 to 1; more than 1 counts as 1.
struct color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const color&) const = default;
  color operator*(const color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  /// How bright it is to the eye.
  float light() const { return .3f * r + .59f * g + .11f * b; }
  /// Mixed with `o`: all of it when `k` is 1.
  color mixed(const color& o, float k) const {
    return {r + (o.r - r) * k, g + (o.g - g) * k, b + (o.b - b) * k, a + (o.a - a) * k};
  }
};

struct matrix {
  double a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;  // x' = a x + c y + x, y' = b x + d y + y
  point operator*(point p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  matrix operator*(const matrix& m) const {
    return {a * m.a + c * m.b, b * m.a + d * m.b,     a * m.c + c * m.d,
            b * m.c + d * m.d, a * m.x + c * m.y + x, b * m.x + d * m.y + y};
  }
  /// How much larger this transform draws things, on the average of both axes.
  double scale() const { return std::sqrt(std::abs(a * d - b * c)); }
  box operator*(const box& r) const {
    box out = box::nothing();
    if (r.none()) return out;
    for (point p : {point{r.left, r.top}, {r.right, r.top}, {r.right, r.bottom}, {r.left, r.bottom}})
      out.add(*this * p);
    return out;
  }
  matrix inverse() const {
    const double det = a * d - b * c;
    if (det == 0) return {0, 0, 0, 0, 0, 0};
    const double k = 1 / det;
    return {d * k, -b * k, -c * k, a * k, (c * y - d * x) * k, (b * x - a * y) * k};
  }
};

}  // namespace stage
