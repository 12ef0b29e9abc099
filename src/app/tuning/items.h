// Items, inventory, the coin display.
#pragma once
#include "framework/fields.h"

struct itemsTuning {
  stage::color coinAddColor;
  stage::color coinSubColor;
  double coinHideTime = 0;           // ms for which a counter stays
  double BANK_MIN_UPDATE_COINS = 0;  // a spending up to this is counted down in the fewest steps
  double BANK_MAX_UPDATE_COINS = 0;  // from this on in the most
  double BANK_MIN_UPDATE_COUNT = 0;
  double BANK_MAX_UPDATE_COUNT = 0;
  double BANK_UPDATE_TIME = 0;  // ms from step to step
  double BANK_ICON_FADE_TIME = 0;

  double invMoveTime = 0;  // ms of the drawer's slide
  double invWidth = 0;
  double invDragCloseX = 0;  // an item carried past it has left the drawer
  double invItemHPad = 0;
  double invItemVPad = 0;
  double invSelectDelayTime = 0;  // ms on a tile until the ring shows
  double invSelectHoldTime = 0;   // ms until the ring has shrunk away, and the item is picked up
  double invSelectHoldRadius = 0;
  double invSelectMaxDist = 0;  // how far a holding finger may stray
  double itemCountFontSize = 0;
  double ITEM_COST_PRICELESS_FONT_SIZE = 0;

  double tapToReorderTime = 0;
  double wardrobeScrollSpeed = 0;  // points a second, while a worn item is held at the list's end
  double wardrobeScrimAlpha = 0;
  double selectedItemOverAlpha = 0;
  double minItemScale = 0;
  double maxItemScale = 0;
  double minPinchDistToStart = 0;  // fingers that come down farther apart are no pinch
  double repeatrotateRepeatDelay = 0;
  double rotateRepeatTick = 0;
  double rotationStep = 0;  // degrees
  bool enableRotateArrows = false, enablePinchRotation = false;

  /// By attribute: up to which amount an item gets one, two and three marks.
  std::map<std::string, std::vector<double>> ITEMINFO_ATTRIBUTE_SCALES;

  template <class F>
  void fields(F& f) {
    f("coinAddColor", coinAddColor);
    f("coinSubColor", coinSubColor);
    f("coinHideTime", coinHideTime);
    f("BANK_MIN_UPDATE_COINS", BANK_MIN_UPDATE_COINS);
    f("BANK_MAX_UPDATE_COINS", BANK_MAX_UPDATE_COINS);
    f("BANK_MIN_UPDATE_COUNT", BANK_MIN_UPDATE_COUNT);
    f("BANK_MAX_UPDATE_COUNT", BANK_MAX_UPDATE_COUNT);
    f("BANK_UPDATE_TIME", BANK_UPDATE_TIME);
    f("BANK_ICON_FADE_TIME", BANK_ICON_FADE_TIME);
    f("invMoveTime", invMoveTime);
    f("invWidth", invWidth);
    f("invDragCloseX", invDragCloseX);
    f("invItemHPad", invItemHPad);
    f("invItemVPad", invItemVPad);
    f("invSelectDelayTime", invSelectDelayTime);
    f("invSelectHoldTime", invSelectHoldTime);
    f("invSelectHoldRadius", invSelectHoldRadius);
    f("invSelectMaxDist", invSelectMaxDist);
    f("itemCountFontSize", itemCountFontSize);
    f("ITEM_COST_PRICELESS_FONT_SIZE", ITEM_COST_PRICELESS_FONT_SIZE);
    f("tapToReorderTime", tapToReorderTime);
    f("wardrobeScrollSpeed", wardrobeScrollSpeed);
    f("wardrobeScrimAlpha", wardrobeScrimAlpha);
    f("selectedItemOverAlpha", selectedItemOverAlpha);
    f("minItemScale", minItemScale);
    f("maxItemScale", maxItemScale);
    f("minPinchDistToStart", minPinchDistToStart);
    f("repeatrotateRepeatDelay", repeatrotateRepeatDelay);
    f("rotateRepeatTick", rotateRepeatTick);
    f("rotationStep", rotationStep);
    f("enableRotateArrows", enableRotateArrows);
    f("enablePinchRotation", enablePinchRotation);
    f("ITEMINFO_ATTRIBUTE_SCALES", ITEMINFO_ATTRIBUTE_SCALES);
  }
};
