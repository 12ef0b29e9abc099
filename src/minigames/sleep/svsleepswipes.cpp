// The dream game's swipes, and what their cuts earn.
#include "app/textbox.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/itemdef.h"
#include "data/modelegg.h"
#include "framework/appsize.h"
#include "framework/log.h"
#include "minigames/sleep/sleeptuning.h"
#include "minigames/sleep/slicer.h"
#include "minigames/sleep/svsleepminigame.h"

/// Nothing of the care screen below gets a touch.
bool svSleepMinigame::onTouch(const touch& t) {
  if (playState != STATE_TUTORIAL && playState != STATE_PLAYING) return true;
  if (!t.keep()) return true;
  // The timer is refreshed here but not started: explainLoads empties it once the tutorial's bag
  // is cut, and a plain assignment would set it running again.
  if (inactiveTimer) inactiveTimer = APP->gtime;
  if (t.phase == touch::began) {
    // One swipe lives at a time. A second finger ends the first one's swipe, whose combo is shown
    // before the new slicer takes its place; later moves of the first finger fail the id check
    // below.
    endSwipe();
    swipe = make<slicer>({.layer = host.gamelayer, .at = {.parent = smgui, .x = t.x, .y = t.y}});
    swipingFinger = t.id;
  } else if (swipe && t.id == swipingFinger) {
    swipe->follow(t);
  }
  return true;
}

void svSleepMinigame::updateTouch() {
  if (!swipe) return;
  swipe->update();
  if (swipe->over()) endSwipe();
}

void svSleepMinigame::endSwipe() {
  // The member is emptied before anything else happens, so a second call finds nothing to end.
  const auto last = std::exchange(swipe, nullptr);
  if (!last) return;
  showCombo({last->x, last->y});
  last->destroy();
  if (inactiveTimer) inactiveTimer = APP->gtime;
}

void svSleepMinigame::showCombo(point at) {
  // Taking the combo leaves a fresh one behind, even when there is no praise to show, so the next
  // swipe counts from the start.
  const std::string praise = std::exchange(combo, {}).text();
  if (praise.empty()) return;
  const auto text = ui->add<formattedText>(
      {.text = praise,
       .font = face::BangoPro,
       .bold = face::BangoPro,
       .fontSize = SM.SLEEPMG_COMBO_FONT_SIZE,
       .fontColor = {SM.SLEEPMG_COMBO_FONT_COLOR_R, SM.SLEEPMG_COMBO_FONT_COLOR_G, SM.SLEEPMG_COMBO_FONT_COLOR_B},
       .strokeColor = {SM.SLEEPMG_COMBO_STROKE_COLOR_R, SM.SLEEPMG_COMBO_STROKE_COLOR_G,
                       SM.SLEEPMG_COMBO_STROKE_COLOR_B},
       .strokeWidth = SM.SLEEPMG_COMBO_STROKE_SIZE,
       .width = SM.SLEEPMG_COMBO_FONT_WIDTH,
       .height = SM.SLEEPMG_COMBO_FONT_HEIGHT,
       .align = alignment::centre});
  const box window = AS::screen();
  const point half{SM.SLEEPMG_COMBO_FONT_WIDTH / 2, SM.SLEEPMG_COMBO_FONT_HEIGHT / 2};
  text->x = std::clamp(at.x, window.left + half.x, window.right - half.x);
  // The upper limit leaves room for the rise that follows. With a rise of 50 and a half height of
  // 40, the text starts at least 90 below the window's top and ends at least 40 below it.
  text->y = std::clamp(at.y, window.top + half.y + SM.SLEEPMG_COMBO_TEXT_RISE, window.bottom - half.y);
  const double time = SM.SLEEPMG_COMBO_TEXT_TIME;
  move(*text, {.y = text->y - SM.SLEEPMG_COMBO_TEXT_RISE, .time = time});
  move(*text, {.alpha = 0, .time = time, .ease = ease::inQuad, .onComplete = [text] { text->destroy(); }});
}

void svSleepMinigame::comboTracker(const evtRopeSevered& e) {
  if (e.style != bindleStyle::BOMB) pointsToBeAdded.push_back(combo.count(e));
}

/// Amounts and bursts pair in their order, whichever bag the amount came from.
void svSleepMinigame::pointAdder(const evtParticlesReleased& e) {
  if (pointsToBeAdded.empty()) return;
  const double amount = pointsToBeAdded.front();
  pointsToBeAdded.pop_front();
  if (e.style == bindleStyle::BOMB) return;
  bookSoon([&] {
    if (e.style == bindleStyle::PERSONALITY) {
      egg->person[e.person] += amount;
      personalityPoints += amount;
      Log::debug("{} personality points awarded = {}", e.person, amount);
    }
    // Runs for personality bags as well: an amount of 5 gives 5 to the egg's person value and 5
    // energy, and counts in both totals.
    egg->applyItem({.energy = amount});
    restPoints += amount;
  });
  Log::debug("Rest points awarded = {}", amount);
  if (APP->env > Application::ENV_BETA) Log::debug("Max person is {}", egg->getPersonality());
}
