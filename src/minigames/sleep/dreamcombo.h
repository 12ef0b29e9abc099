// The cuts of one swipe, and what each of them is worth.
#pragma once
#include "minigames/sleep/dreamevents.h"

class dreamCombo {
 public:
  /// Counts the cut of a bag, and returns its points.
  double count(const evtRopeSevered& cut);
  /// The praise for the swipe, with the marks of a formatted text; empty for an ordinary one.
  std::string text() const;

 private:
  double multiplier() const;
  int sliceCount = 0;
  bindleStyle firstStyle{};
  bool sameBindle = true, middleRope = false;
};
