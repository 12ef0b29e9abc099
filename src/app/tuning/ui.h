// Popups, dialogs, buttons, bubbles, radial menus.
#pragma once
#include "framework/fields.h"

struct uiTuning {
  double stopBGAlpha = 0;  // opacity of the dark behind dialogs and popups
  int edgeBuffer = 0;      // points between screen edges and the buttons set against them

  double BUTTON_DELAY_TIME = 0;  // ms after a release during which nothing answers there: a double tap counts once
  double BUTTON_PRESS_TIME = 0, BUTTON_CANCEL_TIME = 0, BUTTON_RELEASE_TIME = 0;
  double BUTTON_PRESS_DARKENING = 0;  // share of its brightness that a pressed button keeps
  double BUTTON_TRANSITION_PRESSED_SCALE = 0;

  double ITEM_PURCHASED_POP_TIME = 0, ITEM_PURCHASED_POP_SCALE = 0;
  double BADGE_COLLECT_POP_TIME = 0, BADGE_COLLECT_POP_SCALE = 0;

  double POPUP_TRANSITION_TIME = 0;             // ms
  double INFOBUBBLE_CLOSE_TRANSITION_TIME = 0;  // seconds
  double RADIALMENU_TRANSITION_SECONDS = 0;

  template <class F>
  void fields(F& f) {
    f("stopBGAlpha", stopBGAlpha);
    f("edgeBuffer", edgeBuffer);
    f("BUTTON_DELAY_TIME", BUTTON_DELAY_TIME);
    f("BUTTON_PRESS_TIME", BUTTON_PRESS_TIME);
    f("BUTTON_CANCEL_TIME", BUTTON_CANCEL_TIME);
    f("BUTTON_RELEASE_TIME", BUTTON_RELEASE_TIME);
    f("BUTTON_PRESS_DARKENING", BUTTON_PRESS_DARKENING);
    f("BUTTON_TRANSITION_PRESSED_SCALE", BUTTON_TRANSITION_PRESSED_SCALE);
    f("ITEM_PURCHASED_POP_TIME", ITEM_PURCHASED_POP_TIME);
    f("ITEM_PURCHASED_POP_SCALE", ITEM_PURCHASED_POP_SCALE);
    f("BADGE_COLLECT_POP_TIME", BADGE_COLLECT_POP_TIME);
    f("BADGE_COLLECT_POP_SCALE", BADGE_COLLECT_POP_SCALE);
    f("POPUP_TRANSITION_TIME", POPUP_TRANSITION_TIME);
    f("INFOBUBBLE_CLOSE_TRANSITION_TIME", INFOBUBBLE_CLOSE_TRANSITION_TIME);
    f("RADIALMENU_TRANSITION_SECONDS", RADIALMENU_TRANSITION_SECONDS);
  }
};
