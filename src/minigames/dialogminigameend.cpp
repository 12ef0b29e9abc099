/*
 * Puts the slate together in the order its base asks for, background first, then the group and the
 * keys, and leaves the payment to `stopAnim`.
 */
#include "minigames/dialogminigameend.h"
#include "app/fonts.h"

dialogMinigameEnd::dialogMinigameEnd(const Args& a) : dialogResults(a) {
  createBackground(a.customBG.empty() ? "art/menus/scoretable_razizuvizav.png" : a.customBG, 1);
  createResults();
  // Half the height is taken off too, so taller keys grow upwards from the same margin.
  bui->y = bottom - 36 - bui->height() / 2;
}

std::shared_ptr<label> dialogMinigameEnd::addLabel(const std::string& text, double y) {
  return rui->add<label>(
      {.text = text, .font = face::AndesExtraBold, .size = 28, .ink = inks::white, .at = {.x = dbg->x, .y = y}});
}

void dialogMinigameEnd::startWithDelay(const std::shared_ptr<valueField>& destination) {
  if (destination) destination->setText(coinAmount);
  stopAnim();
}
