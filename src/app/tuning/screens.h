// Title, adoption, hatching, shelf menu.
#pragma once
#include "framework/fields.h"

struct screensTuning {
  int startsUntilRateUs = 0;
  int startsUntilLikeUs = 0;
  int eulaVersion = 0;  // of the licence agreement that the player must have accepted
  int rateUsReward = 0;
  int likeUsReward = 0;
  std::string rateUsURL, rateUsURLiOS7, rateUsURLAndroid, rateUsURLAmazon;  // the game's page in each store
  std::string likeUsURL;

  double CLOUDSAVE_POPUP_TIMEOUT_SECONDS = 0;  // that the notice of a declined cloud save stays

  double SHELFMENU_CHILD_PADDING = 0;  // points between the buttons of the shelf
  double SHELFMENU_TRANSITION_SECONDS = 0;

  // Adoption.
  int priceNormalEgg = 0, priceSeashellEgg = 0, priceCloudEgg = 0, priceGhostEgg = 0, priceSwampEgg = 0,
      priceDragonEgg = 0, priceCrystalEgg = 0, priceFireEgg = 0, priceFlowerEgg = 0, priceKnitEgg = 0,
      priceMoonstoneEgg = 0, priceSunstoneEgg = 0, priceSparklerEgg = 0, priceMoodEgg = 0, priceMonsterEgg = 0,
      priceSpaceEgg = 0, priceSnowEgg = 0, priceHeartEgg = 0, priceSpringEgg = 0, pricePhantomEgg = 0, priceYetiEgg = 0,
      priceGoldenEgg = 0;
  int tutEggPrice = 0;
  int maxDifficultyEggs = 0;                       // marks in the row that says how hard a type is
  int minEggNameLength = 0, maxEggNameLength = 0;  // bytes

  // Tapping the shell open, in milliseconds.
  double HATCH_GAME_OVERLAY_FADE_TIME = 0, HATCH_GAME_OVERLAY_SHOW_TIME = 0;  // of the guide
  double HATCH_GAME_STAY_LIT_TIME = 0, HATCH_GAME_OVERLAY_DECAY_TIME = 0;  // from a tap: the section dims, and goes out
  double HATCH_GAME_REMINDER_TIME = 0,
         HATCH_GAME_AUTO_TIME = 0;   // without a touch: a hand shows how, the egg goes on alone
  double HATCH_GAME_LIGHT_TIME = 0;  // between two sections then; four of these must be well below the decay time

  template <class F>
  void fields(F& f) {
    f("startsUntilRateUs", startsUntilRateUs);
    f("startsUntilLikeUs", startsUntilLikeUs);
    f("eulaVersion", eulaVersion);
    f("rateUsReward", rateUsReward);
    f("likeUsReward", likeUsReward);
    f("rateUsURL", rateUsURL);
    f("rateUsURLiOS7", rateUsURLiOS7);
    f("rateUsURLAndroid", rateUsURLAndroid);
    f("rateUsURLAmazon", rateUsURLAmazon);
    f("likeUsURL", likeUsURL);
    f("CLOUDSAVE_POPUP_TIMEOUT_SECONDS", CLOUDSAVE_POPUP_TIMEOUT_SECONDS);
    f("SHELFMENU_CHILD_PADDING", SHELFMENU_CHILD_PADDING);
    f("SHELFMENU_TRANSITION_SECONDS", SHELFMENU_TRANSITION_SECONDS);
    f("priceNormalEgg", priceNormalEgg);
    f("priceSeashellEgg", priceSeashellEgg);
    f("priceCloudEgg", priceCloudEgg);
    f("priceGhostEgg", priceGhostEgg);
    f("priceSwampEgg", priceSwampEgg);
    f("priceDragonEgg", priceDragonEgg);
    f("priceCrystalEgg", priceCrystalEgg);
    f("priceFireEgg", priceFireEgg);
    f("priceFlowerEgg", priceFlowerEgg);
    f("priceKnitEgg", priceKnitEgg);
    f("priceMoonstoneEgg", priceMoonstoneEgg);
    f("priceSunstoneEgg", priceSunstoneEgg);
    f("priceSparklerEgg", priceSparklerEgg);
    f("priceMoodEgg", priceMoodEgg);
    f("priceMonsterEgg", priceMonsterEgg);
    f("priceSpaceEgg", priceSpaceEgg);
    f("priceSnowEgg", priceSnowEgg);
    f("priceHeartEgg", priceHeartEgg);
    f("priceSpringEgg", priceSpringEgg);
    f("pricePhantomEgg", pricePhantomEgg);
    f("priceYetiEgg", priceYetiEgg);
    f("priceGoldenEgg", priceGoldenEgg);
    f("tutEggPrice", tutEggPrice);
    f("maxDifficultyEggs", maxDifficultyEggs);
    f("minEggNameLength", minEggNameLength);
    f("maxEggNameLength", maxEggNameLength);
    f("HATCH_GAME_OVERLAY_FADE_TIME", HATCH_GAME_OVERLAY_FADE_TIME);
    f("HATCH_GAME_OVERLAY_SHOW_TIME", HATCH_GAME_OVERLAY_SHOW_TIME);
    f("HATCH_GAME_STAY_LIT_TIME", HATCH_GAME_STAY_LIT_TIME);
    f("HATCH_GAME_OVERLAY_DECAY_TIME", HATCH_GAME_OVERLAY_DECAY_TIME);
    f("HATCH_GAME_REMINDER_TIME", HATCH_GAME_REMINDER_TIME);
    f("HATCH_GAME_AUTO_TIME", HATCH_GAME_AUTO_TIME);
    f("HATCH_GAME_LIGHT_TIME", HATCH_GAME_LIGHT_TIME);
  }
};
