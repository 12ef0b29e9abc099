// Moves a number towards its target like a damped spring, a step each frame.
//   qvSpring swing{.cv = 40, .d = .2, .t = 10};   swing.update();   image->rotation = swing.cv;
#pragma once
#include <functional>

struct qvSpring {
  double cv = 0, tv = 0;           // the value, and where it wants to go
  double k = .9, d = .5, t = 1.5;  // stiffness, damping, how much faster than the clock
  bool autoSnap = true;            // stands still on the target once it hardly moves
  double autoSnapV = .01;
  std::function<void(double)> target;  // gets the value after each step
  double vx = 0, fx = 0;               // speed and force: adding to `fx` pushes the value
  bool done = false;

  void update();
  void goTo(double value) { tv = value, done = false; }
  bool isClose(double within) const;
  bool isDone(double within) const { return autoSnap ? done : isClose(within); }  // nothing in the game calls it
  void snap(double value) { cv = value, vx = fx = 0; }
};
