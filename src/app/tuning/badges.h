// Badges and their challenges.
#pragma once
#include "framework/fields.h"

struct badgesTuning {
  int CHALLENGE_EXPIRY_WARNING_TIME = 0;  // seconds before a challenge runs out
  double BADGE_COLLECT_POP_DELAY = 0, BADGEINFO_CROSSFADE_TIME = 0;

  template <class F>
  void fields(F& f) {
    f("CHALLENGE_EXPIRY_WARNING_TIME", CHALLENGE_EXPIRY_WARNING_TIME);
    f("BADGE_COLLECT_POP_DELAY", BADGE_COLLECT_POP_DELAY);
    f("BADGEINFO_CROSSFADE_TIME", BADGEINFO_CROSSFADE_TIME);
  }
};
