// Start-up, rewards for coming back, the community's patience, outside links.
#pragma once
#include "framework/fields.h"

struct countrySettings {
  bool ALT_SEASONS = false;  // summer is in January

  template <class F>
  void fields(F& f) {
    f("ALT_SEASONS", ALT_SEASONS);
  }
};

struct shellTuning {
  int version140UsReward = 0;   // an apology for a save file that came from the oldest game
  int version1150UsReward = 0;  // the same for an old user record
  int appMinLoadSpinTime = 0;   // ms that the loading overlay stays at least
  std::map<std::string, countrySettings> COUNTRY_CODE_SETTINGS;

  // Reminders for players who stay away: seconds after the game was left, and the coins for coming back.
  int notifComeBack1Duration = 0, notifComeBack2Duration = 0, notifComeBack3Duration = 0;
  int notifComeBack1Reward = 0, notifComeBack2Reward = 0, notifComeBack3Reward = 0;
  int oneTimeGiftCoins = 0, oneTimeGiftInstaHatch = 0;

  int WYNDHOLM_TIMEOUT = 0;      // how often the community is asked for a result, once a second
  int wyndholmRefreshDelay = 0;  // seconds between two looks at the community's lists

  bool eggLaunchFlag = false;  // the transfer code to the companion app is on
  bool useWebView = false;     // nothing reads it: a desktop has none, and links open in the browser
  std::string eggURL, eggURLiOS7, eggURLAndroid, eggURLAmazon;  // the companion app in each store

  std::string SERVERROOT, ASSET_SERVER;  // hosts of the game's own services and of its packages

  template <class F>
  void fields(F& f) {
    f("version140UsReward", version140UsReward);
    f("version1150UsReward", version1150UsReward);
    f("appMinLoadSpinTime", appMinLoadSpinTime);
    f("COUNTRY_CODE_SETTINGS", COUNTRY_CODE_SETTINGS);
    f("notifComeBack1Duration", notifComeBack1Duration);
    f("notifComeBack2Duration", notifComeBack2Duration);
    f("notifComeBack3Duration", notifComeBack3Duration);
    f("notifComeBack1Reward", notifComeBack1Reward);
    f("notifComeBack2Reward", notifComeBack2Reward);
    f("notifComeBack3Reward", notifComeBack3Reward);
    f("oneTimeGiftCoins", oneTimeGiftCoins);
    f("oneTimeGiftInstaHatch", oneTimeGiftInstaHatch);
    f("WYNDHOLM_TIMEOUT", WYNDHOLM_TIMEOUT);
    f("wyndholmRefreshDelay", wyndholmRefreshDelay);
    f("eggLaunchFlag", eggLaunchFlag);
    f("useWebView", useWebView);
    f("eggURL", eggURL);
    f("eggURLiOS7", eggURLiOS7);
    f("eggURLAndroid", eggURLAndroid);
    f("eggURLAmazon", eggURLAmazon);
    f("SERVERROOT", SERVERROOT);
    f("ASSET_SERVER", ASSET_SERVER);
  }
};
