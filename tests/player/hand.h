// The finger of the scripted players. The game's frames go on while it moves.
#pragma once
#include <cmath>
#include <functional>
#include "stage/clock.h"
#include "stage/stage.h"
#include "stage/touch.h"

namespace hand {

inline int framesIn(double ms) { return static_cast<int>(std::lround(ms / stage::frameTime)); }

/// One frame of the game. Who wants it drawn or timed puts their own here.
inline std::function<void()> frame = stage::step;

inline void frames(int n) {
  for (int i = 0; i < n && !stage::quitting(); ++i) frame();
}
inline void wait(double ms) { frames(framesIn(ms)); }

inline void lift() {
  stage::fingers::lift(0);
  frames(1);
}

inline void tap(stage::point at, double ms = 2 * stage::frameTime) {
  stage::fingers::press(0, at);
  wait(ms);
  lift();
}

/// Of a finger that is down.
inline void slide(stage::point from, stage::point to, double ms) {
  const int n = std::max(1, framesIn(ms));
  for (int i = 1; i <= n; ++i) {
    frames(1);
    stage::fingers::moveTo(0, from + (to - from) * (static_cast<double>(i) / n));
  }
}

/// After `resting` milliseconds at its end it throws nothing.
inline void drag(stage::point from, stage::point to, double ms, double resting = stage::frameTime) {
  stage::fingers::press(0, from);
  slide(from, to, ms);
  wait(resting);
  lift();
}

}  // namespace hand
