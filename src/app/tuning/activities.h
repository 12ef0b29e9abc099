// What the player does for an egg: feeding, washing, tickling, reading, rocking.
#pragma once
#include "framework/fields.h"

struct activitiesTuning {
  template <class F>
  void fields(F&) {}
};
