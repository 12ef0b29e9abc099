// The care screen: its meters, menus and rewards.
#pragma once
#include "framework/fields.h"

struct careTuning {
  double IDLE_BEHAVIOR_TIME = 0;              // ms without a touch until the creature does something by itself
  double eggLookAroundTime = 0;               // ms until it leans towards the open drawer
  bool attrIconsFromMonitoringStats = false;  // every change of a stat flies as icons, also its wearing down
  bool attrIconsImmediateSync = false;        // a meter does not wait for its icons to land
  int attrIconsMin = 0;
  int attrIconsMax = 0;
  double attrIconsDiv = 0;        // points that one icon stands for
  double healthBlipSpeed = 0;     // ms that the pulse stays on one piece of the heartbeat
  double navHoldTime = 0;         // ms that a finger rests on the room until the menu opens
  double navDoubleClickTime = 0;  // ms between the two touches of a double tap at most
  double navDoubleTapDist = 0;    // points between them at most
  double navGoAwayTime = 0;       // ms until an open menu closes itself
  double navShowTime = 0;         // ms until the hatch meter is back after the menu was moved
  double navStartIconDist = 0;    // the menu's radius and its padding together
  double navIconPadding = 0;
  double navBGAlpha = 0;           // of the dark behind it
  double HEARTCOUNT_SCALE_L1 = 0;  // of the heart button: below 10 hearts, 100, 1000, a million, and beyond
  double HEARTCOUNT_SCALE_L2 = 0;
  double HEARTCOUNT_SCALE_L3 = 0;
  double HEARTCOUNT_SCALE_L4 = 0;
  double HEARTCOUNT_SCALE_L5 = 0;

  template <class F>
  void fields(F& f) {
    f("IDLE_BEHAVIOR_TIME", IDLE_BEHAVIOR_TIME);
    f("eggLookAroundTime", eggLookAroundTime);
    f("attrIconsFromMonitoringStats", attrIconsFromMonitoringStats);
    f("attrIconsImmediateSync", attrIconsImmediateSync);
    f("attrIconsMin", attrIconsMin);
    f("attrIconsMax", attrIconsMax);
    f("attrIconsDiv", attrIconsDiv);
    f("healthBlipSpeed", healthBlipSpeed);
    f("navHoldTime", navHoldTime);
    f("navDoubleClickTime", navDoubleClickTime);
    f("navDoubleTapDist", navDoubleTapDist);
    f("navGoAwayTime", navGoAwayTime);
    f("navShowTime", navShowTime);
    f("navStartIconDist", navStartIconDist);
    f("navIconPadding", navIconPadding);
    f("navBGAlpha", navBGAlpha);
    f("HEARTCOUNT_SCALE_L1", HEARTCOUNT_SCALE_L1);
    f("HEARTCOUNT_SCALE_L2", HEARTCOUNT_SCALE_L2);
    f("HEARTCOUNT_SCALE_L3", HEARTCOUNT_SCALE_L3);
    f("HEARTCOUNT_SCALE_L4", HEARTCOUNT_SCALE_L4);
    f("HEARTCOUNT_SCALE_L5", HEARTCOUNT_SCALE_L5);
  }
};
