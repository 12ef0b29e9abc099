// The care screen: its meters, menus and rewards.
#pragma once
#include "framework/fields.h"

struct careTuning {
  template <class F>
  void fields(F&) {}
};
