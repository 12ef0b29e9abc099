// Holidays and hauntings.
#pragma once
#include "framework/fields.h"

struct seasonsTuning {
  template <class F>
  void fields(F&) {}
};
