// The dream game's guided first cut: one sheep after the other until a bag is cut off, then a dialog.
#include "app/fonts.h"
#include "data/itemdef.h"
#include "data/modelegg.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "minigames/sleep/dialogdreamloads.h"
#include "minigames/sleep/dreambindle.h"
#include "minigames/sleep/sleeptuning.h"
#include "minigames/sleep/svsleepminigame.h"
#include "stage/label.h"

/// It takes in advance what a perfect cut of its bag gives.
void svSleepMinigame::startTutorial() {
  popupGroup = smgui->add<group>({.at = {.x = AS::w50, .alpha = 0}});
  popupGroup->add<image>({.file = "art/minigames/pattyegg/popupbg.png"});
  popupGroup->add<label>(
      {.text = L("smgTutorialPopup1Body"), .font = face::AndesExtraBold, .size = 30, .width = 500, .ink = inks::white});
  followWindow(*this, [this](const box& window) { popupGroup->y = window.top + popupGroup->height() / 2 + 8; });
  addBindle(bindleStyle::SMALL);
  egg->applyItem({.energy = -SM.SLEEPMG_REST_PER_SMALL_BINDLE * SM.SLEEPMG_PERFECT_CUT_MULTIPLIER});
  inactiveTimer = APP->gtime;
}

void svSleepMinigame::updateTutorial() {
  // Once the bag is gone the list stays empty while explainLoads waits with its dialog; returning
  // here keeps explainLoads from running again on the next update.
  if (bindle.empty()) return;
  // Good only until updateBindles, which may drop the sheep from the list.
  const sprite& sheep = *bindle.front()->sheep;
  if (!tutorialFinger && !bindle.front()->isReleased() && sheep.y < AS::h70) showFinger({sheep.x, sheep.y});
  if (updateBindles()) {
    addBindle(bindleStyle::SMALL);
    popupGroup->toFront();
    // The test for 0 lets the fade begin once; later lost sheep find the text shown or on its way.
    if (popupGroup->alpha == 0) move(*popupGroup, {.alpha = 1, .time = 500});
  }
  if (bindle.empty()) explainLoads();
}

// The three moves follow one another by their delays. With a finger time of 800 it fades in from 0
// to 100, travels from 100 to 900 and fades out from 900 to 1000. The travel's x and y are
// distances, not places.
void svSleepMinigame::showFinger(point sheep) {
  tutorialFinger =
      smgui->add<image>({.file = "art/menus/cursor.png",
                         .at = {.x = sheep.x - 200, .y = sheep.y + 50, .scale = .5, .alpha = 0, .id = "finger"}});
  tutorialFinger->anchorX = tutorialFinger->anchorY = .1;  // its tip
  const double time = SM.SLEEPMG_TUTORIAL_FINGER_TIME;
  move(*tutorialFinger, {.alpha = 1, .time = 100});
  move(*tutorialFinger,
       {.x = SM.SLEEPMG_TUTORIAL_FINGER_X, .y = SM.SLEEPMG_TUTORIAL_FINGER_Y, .time = time, .delay = 100, .by = true});
  move(*tutorialFinger, {.alpha = 0, .time = 100, .delay = 100 + time});
}

void svSleepMinigame::explainLoads() {
  if (tutorialFinger) tutorialFinger->destroy();
  // A fade-in may still be running if the cut comes soon after a lost sheep; it would pull against
  // the fade-out.
  moves().cancel(*popupGroup);
  move(*popupGroup, {.alpha = 0, .time = 500});
  inactiveTimer.reset();
  after(SM.SLEEPMG_TUTORIAL_DELAY_TIME, [this] {
    endSwipe();
    // The mark is set when the dialog has been read, so a player who leaves earlier has not
    // completed the tutorial.
    openDialog<dialogDreamLoads>({.onRead = whileHere([this] {
                                    persistent["tutorialCompleted"] = 1;
                                    showGetReady();
                                  })});
  });
}
