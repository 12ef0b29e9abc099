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
  }
};
