// Badges and their challenges.
#pragma once
#include "framework/fields.h"

struct badgesTuning {
  template <class F>
  void fields(F&) {}
};
