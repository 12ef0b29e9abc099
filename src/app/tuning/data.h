// Saved models, coins of new users and houses, reminders, cloud save.
#pragma once
#include "framework/fields.h"

struct dataTuning {
  int startHouseCoins = 0;
  int startHouseCoinMultiplier = 0;
  int startUserCoins = 0;
  double GOLDEN_BASKET_COIN_MULTIPLIER = 0;  // on what the egg in a gilded basket earns
  double ticketRegenTime = 0;                // seconds until a visit ticket comes back
  double notifNearDeathPercentage = 0;       // of an egg's greatest health: below it is near death
  double notifStatusDelay = 0;               // seconds that the first reminder of an egg's needs waits at least
  double notifEmptyHouseDuration = 0;        // seconds after the last egg's death until the empty house calls
  double CLOUDSAVE_UPLOAD_FREQUENCY = 0;     // seconds between two uploads at least
  double CLOUDSAVE_DEVICESELECT_SELECTION_BOX_Y = 0;  // of the save chooser
  double CLOUDSAVE_DEVICE_FONTSIZE = 0;
  double CLOUDSAVE_SAVEDATE_FONTSIZE = 0;
  double CLOUDSAVE_THISONE_FONTSIZE = 0;
  std::vector<std::string> halloweenCostumes;  // clothes that count as a costume

  template <class F>
  void fields(F& f) {
    f("startHouseCoins", startHouseCoins);
    f("startHouseCoinMultiplier", startHouseCoinMultiplier);
    f("startUserCoins", startUserCoins);
    f("GOLDEN_BASKET_COIN_MULTIPLIER", GOLDEN_BASKET_COIN_MULTIPLIER);
    f("ticketRegenTime", ticketRegenTime);
    f("notifNearDeathPercentage", notifNearDeathPercentage);
    f("notifStatusDelay", notifStatusDelay);
    f("notifEmptyHouseDuration", notifEmptyHouseDuration);
    f("CLOUDSAVE_UPLOAD_FREQUENCY", CLOUDSAVE_UPLOAD_FREQUENCY);
    f("CLOUDSAVE_DEVICESELECT_SELECTION_BOX_Y", CLOUDSAVE_DEVICESELECT_SELECTION_BOX_Y);
    f("CLOUDSAVE_DEVICE_FONTSIZE", CLOUDSAVE_DEVICE_FONTSIZE);
    f("CLOUDSAVE_SAVEDATE_FONTSIZE", CLOUDSAVE_SAVEDATE_FONTSIZE);
    f("CLOUDSAVE_THISONE_FONTSIZE", CLOUDSAVE_THISONE_FONTSIZE);
    f("halloweenCostumes", halloweenCostumes);
  }
};
