// The minigames.
#pragma once
#include "framework/fields.h"

struct minigamesTuning {
  template <class F>
  void fields(F&) {}
};
