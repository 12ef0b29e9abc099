// A cogwheel that turns a little on each `update`. Only the settings view has some, and no player reaches that.
#pragma once
#include "framework/sprite.h"

class gear : public qvSpriteBase {
 public:
  struct Args {
    int dir = 1;  // -1: against the clock
    double rate = .5;
    bool tint = false;              // pale yellow
    std::function<void(gear&)> fn;  // it was touched
    place at;
  };
  explicit gear(const Args& a);

  /// Degrees a frame at scale 1: a larger wheel turns more slowly.
  void setRate(double r) { rate = r / ui->xScale * dir; }
  void update() override;
  double angle() const { return wheel->rotation; }

  const double ox, oy;  // where it was made

 private:
  const int dir;
  const std::shared_ptr<node> wheel;
  double rate = 0;
};
