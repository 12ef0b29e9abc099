// The life of an egg.
#pragma once
#include "framework/fields.h"

struct eggTuning {
  std::map<std::string, int> eggPrices;  // coins, by egg type
  int eggSaveFreq = 0;                   // ms between two saves of watched eggs
  int eggHatchedCheckTick = 0;           // ms between two hatch checks
  double sweetSpotLongUpdateMod = 1;     // factor on the length of a step while an absence is caught up
  int sweetCoinReward = 0;               // coins of one sweet-spot tick
  double sleepEnergyTick = 60;           // seconds between two gains of a sleeping egg
  double sleepEnergyGain = 0;            // energy of one gain, for types without a value of their own
  bool randomDirtyZones = false;         // dirt falls anywhere, not on the cleanest zone

  template <class F>
  void fields(F& f) {
    f("eggPrices", eggPrices);
    f("eggSaveFreq", eggSaveFreq);
    f("eggHatchedCheckTick", eggHatchedCheckTick);
    f("sweetSpotLongUpdateMod", sweetSpotLongUpdateMod);
    f("sweetCoinReward", sweetCoinReward);
    f("sleepEnergyTick", sleepEnergyTick);
    f("sleepEnergyGain", sleepEnergyGain);
    f("randomDirtyZones", randomDirtyZones);
  }
};
