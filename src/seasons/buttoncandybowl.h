// Halloween's bowl of sweets. At home it tells how many have knocked; at another player's house it gives a treat a day.
#pragma once
#include "seasons/holidaybutton.h"

class DancingEggOverlay;

class ButtonCandyBowl : public holidayButton {
 public:
  struct Args {
    std::string housename;  // the type of its house
    std::shared_ptr<qv2DLayer> gamelayer;
    std::shared_ptr<DancingEggOverlay> dancingEggs;  // during a visit
    place at;
  };
  explicit ButtonCandyBowl(const Args& a);

  std::shared_ptr<node> prompt;  // points at it until it is tapped

 protected:
  void clickCallback() override;

 private:
  void knock();
  void throwCandy();
  const std::string housename;
  const std::shared_ptr<qv2DLayer> gamelayer;
  const std::shared_ptr<DancingEggOverlay> dancingEggs;
  const int today;
  bool disableClicks = false;
};

/// Draws a treat and puts it into the player's home. Returns the item, or "none".
std::string giftItem();
void openGiftDialog(const std::string& item);
