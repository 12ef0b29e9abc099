#include "minigames/dialogminigameend.h"
#include "app/fonts.h"
#include "app/tuning.h"

dialogMinigameEnd::dialogMinigameEnd(const Args& a) : dialogResults(a) {
  createBackground(a.customBG.empty() ? "art/menus/scoretable_razizuvizav.png" : a.customBG, 1);
  createResults();
  bui->y = bottom - 30 - bui->height() / 2;
}

void dialogMinigameEnd::appear() { move(*ui, {.alpha = 0, .time = B.POPUP_TRANSITION_TIME / 2., .from = true}); }

std::shared_ptr<label> dialogMinigameEnd::addLabel(const std::string& text, double y) {
  return rui->add<label>(
      {.text = text, .font = face::AndesExtraBold, .size = 28, .ink = inks::white, .at = {.x = dbg->x, .y = y}});
}

void dialogMinigameEnd::startWithDelay(const std::shared_ptr<valueField>& destination) {
  if (destination) destination->setText(coinAmount);
  stopAnim();
}
