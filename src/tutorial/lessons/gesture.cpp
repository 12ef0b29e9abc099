/*
 * Turns taps, rests and drags into a list with one point for each frame. Every addition goes on
 * from the last point, so an empty gesture stays empty.
 */
#include "tutorial/lessons/gesture.h"
#include "stage/clock.h"

using namespace stage;

gesture::gesture(point at) : way(4, at) {}

// Searches depth first; a hidden or fully transparent group is skipped with all it holds.
gesture gesture::on(const group& in, const std::string& id) {
  for (auto& child : in.children()) {
    if (!child->visible || child->alpha <= 0) continue;
    if (child->id == id) return gesture(child->contentBounds().centre());
    if (const auto* inner = dynamic_cast<const group*>(child.get()))
      if (gesture found = on(*inner, id)) return found;
  }
  return {};
}

gesture& gesture::rest(double ms) {
  if (*this) way.resize(way.size() + static_cast<std::size_t>(ms / frameTime), point(way.back()));
  return *this;
}

gesture& gesture::to(point p, double speed) {
  if (!*this) return *this;
  const point from = way.back();
  const double steps = std::ceil((p - from).length() / speed * framesPerSecond);
  // Starts at 1 because `from` is already the last frame; `steps` itself lands exactly on `p`.
  for (double i = 1; i <= steps; ++i) way.push_back(from + (p - from) * (i / steps));
  return *this;
}
