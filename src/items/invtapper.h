// The ring that shrinks under a resting finger: when it is gone, the item is picked up.
#pragma once
#include "framework/sprite.h"

class InvTapper : public qvSpriteBase {
 public:
  struct Args {
    place at;
  };
  explicit InvTapper(const Args& a);

  /// The first call begins the hold.
  void update() override;
  bool done() const { return p == 1; }
  void clear();

 private:
  std::optional<double> stime;  // on the game clock, when the hold is complete
  double p = 0;
};
