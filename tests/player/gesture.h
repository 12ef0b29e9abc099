// What a finger has to do, from touching the screen to leaving it:
//   gesture(apple).rest(700).to(mouth)
#pragma once
#include <cmath>
#include <string>
#include <vector>
#include "stage/clock.h"
#include "stage/node.h"

class gesture {
 public:
  /// Nothing is to be done.
  gesture() = default;
  /// A tap, unless more follows.
  explicit gesture(stage::point at) : way(4, at) {}

  /// A tap on what is shown in `in` under this id; nothing when there is no such thing.
  static gesture on(const stage::group& in, const std::string& id) {
    for (auto& child : in.children()) {
      if (!child->visible || child->alpha <= 0) continue;
      if (child->id == id) return gesture(child->contentBounds().centre());
      if (const auto* inner = dynamic_cast<const stage::group*>(child.get()))
        if (gesture found = on(*inner, id)) return found;
    }
    return {};
  }

  gesture& rest(double ms) {
    if (*this) way.resize(way.size() + static_cast<std::size_t>(ms / stage::frameTime), stage::point(way.back()));
    return *this;
  }

  /// `speed` in points a second.
  gesture& to(stage::point p, double speed = 700) {
    if (!*this) return *this;
    const stage::point from = way.back();
    const double steps = std::ceil((p - from).length() / speed * stage::framesPerSecond);
    for (double i = 1; i <= steps; ++i) way.push_back(from + (p - from) * (i / steps));
    return *this;
  }

  explicit operator bool() const { return !way.empty(); }
  /// Where the finger is on each frame.
  const std::vector<stage::point>& frames() const { return way; }

 private:
  std::vector<stage::point> way;
};
