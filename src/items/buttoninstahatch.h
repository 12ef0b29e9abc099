// The button that spends one of the player's quick hatches on an egg, after asking.
#pragma once
#include "framework/appsize.h"
#include "ui/button.h"

class modelEgg;

class ButtonInstaHatch : public button {
 public:
  struct Args {
    std::shared_ptr<modelEgg> egg;
    place at{.x = AS::w50, .y = AS::h50};
  };
  explicit ButtonInstaHatch(const Args& a);
};

/// Nothing happens when there is none in stock.
void instaHatchTapped(const std::shared_ptr<modelEgg>& egg);
