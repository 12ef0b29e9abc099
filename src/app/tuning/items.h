// Items, inventory, the coin display.
#pragma once
#include "framework/fields.h"

struct itemsTuning {
  stage::color coinAddColor;
  stage::color coinSubColor;

  template <class F>
  void fields(F& f) {
    f("coinAddColor", coinAddColor);
    f("coinSubColor", coinSubColor);
  }
};
