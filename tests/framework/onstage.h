// A stage for one test: frames pass only when the test lets them.
#pragma once
#include <doctest/doctest.h>
#include "stage/clock.h"
#include "stage/shape.h"
#include "stage/stage.h"
#include "stage/touch.h"

struct onStage {
  onStage() { stage::setMultitouch(true); }
  ~onStage() { stage::close(); }

  void frames(int n) {
    while (n-- > 0) stage::step();
  }
  void pass(double ms) { frames(static_cast<int>(std::ceil(ms / stage::frameTime))); }
  void tap(stage::point p) {
    stage::fingers::press(0, p);
    stage::fingers::lift(0);
  }
  /// In steps of a frame each.
  void drag(stage::point from, stage::point to, int steps, int id = 0) {
    for (int i = 1; i <= steps; ++i) {
      stage::fingers::moveTo(id, from + (to - from) * (i / double(steps)));
      frames(1);
    }
  }
};
