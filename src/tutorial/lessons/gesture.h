// What a finger has to do, from touching the screen to leaving it:
//   gesture(apple).rest(700).to(mouth)
#pragma once
#include <string>
#include <vector>
#include "stage/node.h"

class gesture {
 public:
  /// Nothing is to be done.
  gesture() = default;
  /// A tap, unless more follows.
  explicit gesture(stage::point at);
  /// A tap on what is shown in `in` under this id; nothing when there is no such thing.
  static gesture on(const stage::group& in, const std::string& id);

  gesture& rest(double ms);
  /// `speed` in points a second.
  gesture& to(stage::point p, double speed = 700);

  explicit operator bool() const { return !way.empty(); }
  /// Where the finger is on each frame.
  const std::vector<stage::point>& frames() const { return way; }

 private:
  std::vector<stage::point> way;
};
