// Neighbourhood, house, backyard.
#pragma once
#include "framework/fields.h"

struct placesTuning {
  int critRewardCheck = 0;         // ms between two gift checks
  int critBootTime = 0;            // ms before the first gift check
  int nhoodMinScrollDist = 0;      // points that a drag must cover before the neighbourhood scrolls
  bool nhoodExpandHouses = false;  // a plot for a further house is shown
  int priceCheapestEgg = 0;
  int VALENTINE_GIFT_COINS = 0;  // from the egg that has been with the player longest

  template <class F>
  void fields(F& f) {
    f("critRewardCheck", critRewardCheck);
    f("critBootTime", critBootTime);
    f("nhoodMinScrollDist", nhoodMinScrollDist);
    f("nhoodExpandHouses", nhoodExpandHouses);
    f("priceCheapestEgg", priceCheapestEgg);
    f("VALENTINE_GIFT_COINS", VALENTINE_GIFT_COINS);
  }
};
