// What the player does for an egg: feeding, washing, tickling, reading, rocking.
#pragma once
#include "framework/fields.h"

struct activitiesTuning {
  double microGameLoggingDelay = 0;  // seconds between two reports of feeding or tickling at least
  double eatOpenMouthTime = 0;       // ms that the mouth stays open
  double eatDizzyDuration = 0;       // ms
  double foodhitdirty = 0;           // cleanliness of food that lands on the shell

  template <class F>
  void fields(F& f) {
    f("microGameLoggingDelay", microGameLoggingDelay);
    f("eatOpenMouthTime", eatOpenMouthTime);
    f("eatDizzyDuration", eatDizzyDuration);
    f("foodhitdirty", foodhitdirty);
  }
};
