// Neighbourhood, house, backyard.
#pragma once
#include "framework/fields.h"
#include "stage/curves.h"

struct placesTuning {
  int critRewardCheck = 0;         // ms between two gift checks
  int critBootTime = 0;            // ms before the first gift check
  int nhoodMinScrollDist = 0;      // points that a drag must cover before the neighbourhood scrolls
  bool nhoodExpandHouses = false;  // a plot for a further house is shown
  int priceCheapestEgg = 0;
  int VALENTINE_GIFT_COINS = 0;  // from the egg that has been with the player longest

  int priceBasket2 = 0;  // of a house's second basket
  int priceBasket3 = 0;
  int priceBasket4 = 0;
  int priceBasket5 = 0;
  int priceBasket6 = 0;
  double sleepZRate = 0;                  // ms between two Zs of a sleeping egg
  double ADOPT_DIALOG_DELAY_TIME = 0;     // seconds without a touch in an empty house until adoption is offered
  int ADOPT_DIALOG_MAX_EGGS_ADOPTED = 0;  // who has adopted so many knows how
  double ADOPT_DIALOG_MIN_TIME_AWAY = 0;  // seconds away after which everybody is reminded
  double CRITTER_FLOAT_TIME = 0;          // ms for one radian of a creature's floating
  int CRITTER_FLOAT_DISTANCE = 0;         // points up and down
  double CRITTER_DRAG_SCALE = 0;
  double CRITTER_MOVE_TIME = 0;              // ms of a flight to another slot
  std::string CRITTER_EASING = "linear";     // of that flight: one of stage/ease.h
  double CRITTER_NAV_ARROW_HOVER_DELAY = 0;  // ms over an arrow until a carried creature changes yards
  double CRITTER_BOUNCE_TIME = 0;            // ms of one hop in a shaken yard
  double DEVICE_VIBRATE_TIME_MAX = 0;        // ms

  template <class F>
  void fields(F& f) {
    f("critRewardCheck", critRewardCheck);
    f("critBootTime", critBootTime);
    f("nhoodMinScrollDist", nhoodMinScrollDist);
    f("nhoodExpandHouses", nhoodExpandHouses);
    f("priceCheapestEgg", priceCheapestEgg);
    f("VALENTINE_GIFT_COINS", VALENTINE_GIFT_COINS);
    f("priceBasket2", priceBasket2);
    f("priceBasket3", priceBasket3);
    f("priceBasket4", priceBasket4);
    f("priceBasket5", priceBasket5);
    f("priceBasket6", priceBasket6);
    f("sleepZRate", sleepZRate);
    f("ADOPT_DIALOG_DELAY_TIME", ADOPT_DIALOG_DELAY_TIME);
    f("ADOPT_DIALOG_MAX_EGGS_ADOPTED", ADOPT_DIALOG_MAX_EGGS_ADOPTED);
    f("ADOPT_DIALOG_MIN_TIME_AWAY", ADOPT_DIALOG_MIN_TIME_AWAY);
    f("CRITTER_FLOAT_TIME", CRITTER_FLOAT_TIME);
    f("CRITTER_FLOAT_DISTANCE", CRITTER_FLOAT_DISTANCE);
    f("CRITTER_DRAG_SCALE", CRITTER_DRAG_SCALE);
    f("CRITTER_MOVE_TIME", CRITTER_MOVE_TIME);
    f("CRITTER_EASING", CRITTER_EASING);
    if (!stage::ease::named(CRITTER_EASING))
      throw dataError("data/tuning/places.json.CRITTER_EASING", "should be the name of a curve");
    f("CRITTER_NAV_ARROW_HOVER_DELAY", CRITTER_NAV_ARROW_HOVER_DELAY);
    f("CRITTER_BOUNCE_TIME", CRITTER_BOUNCE_TIME);
    f("DEVICE_VIBRATE_TIME_MAX", DEVICE_VIBRATE_TIME_MAX);
  }
};
