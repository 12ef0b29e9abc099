// A bar that fills, with its count: "3 / 5". It stands by its middle.
#pragma once
#include "stage/node.h"

class progressbar : public stage::group {
 public:
  struct Args {
    double value = 0, max = 1;
    stage::place at;
  };
  explicit progressbar(const Args& a);

  void setProgress(double value, double max);
};
