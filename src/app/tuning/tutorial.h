// The lessons of the first play.
#pragma once
#include <string>

struct tutorialTuning {
  std::string tutFoodId, tutSpongeId, tutBookId;
  double tutEatSubtract = 0, tutCleanSubtract = 0, tutSleepSubtract = 0;  // how far below its base a need is set
  double tutTickleTimeout = 0;    // ms without tickling until it is explained again
  double tutSleepWaitToWake = 0;  // ms that the egg sleeps before anything is said
  int tutSleepWakeAtXSeconds = 0;

  template <class F>
  void fields(F& f) {
    f("tutFoodId", tutFoodId);
    f("tutSpongeId", tutSpongeId);
    f("tutBookId", tutBookId);
    f("tutEatSubtract", tutEatSubtract);
    f("tutCleanSubtract", tutCleanSubtract);
    f("tutSleepSubtract", tutSleepSubtract);
    f("tutTickleTimeout", tutTickleTimeout);
    f("tutSleepWaitToWake", tutSleepWaitToWake);
    f("tutSleepWakeAtXSeconds", tutSleepWakeAtXSeconds);
  }
};
