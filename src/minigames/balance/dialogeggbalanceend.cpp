#include "minigames/balance/dialogeggbalanceend.h"
#include "app/fonts.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "minigames/balance/balancerecord.h"
#include "minigames/balance/balanceround.h"
#include "ui/button.h"
#include "ui/sounds.h"

namespace {
constexpr point hollow{700, 500};  // in the background
constexpr point lying{AS::width - 450, AS::height - 290};
}  // namespace

dialogEggBalanceEnd::dialogEggBalanceEnd(const Args& a) : dialogResults(a) {
  dbg = gui->add<image>({.file = balanceArt("mg_eb_lose_bg")});
  dbg->anchorX = dbg->anchorY = 0;
  eggui = gui->add<group>({});
  foreground = gui->add<image>({.file = balanceArt("mg_eb_lose_fg"), .at = {.y = AS::height}});
  foreground->anchorX = 0, foreground->anchorY = 1;
  scoreArea = gui->add<image>({.file = balanceArt("mg_eb_lose_score")});
  createResults();
  followWindow(*this, [this](const box& window) { fitWindow(window); });
}

/// The meadow grows with the window, and the creature stays as large as it is, in the middle of the hollow.
void dialogEggBalanceEnd::fitWindow(const box& window) {
  const double scale = std::max({1., window.width() / dbg->width(), window.height() / dbg->height()});
  dbg->x = std::max(window.right - dbg->width() * scale, window.left + (1 - scale) * hollow.x);
  dbg->y = std::min(window.top, AS::height * (1 - scale));
  dbg->setScale(scale);
  eggui->x = dbg->x + (scale - 1) * hollow.x;
  eggui->y = dbg->y + (scale - 1) * hollow.y;
  scoreArea->x = window.left + scoreArea->width() / 2;
  scoreArea->y = AS::height - scoreArea->height() / 2 + window.top / 2;
  const box board = scoreArea->boundsInParent();
  foreground->x = board.right;
  foreground->setScale(scale);
  rui->x = scoreArea->x, rui->y = board.top;
  bui->x = scoreArea->x - buttons.back().button->x / 2;
  bui->y = board.bottom - 88;
}

void dialogEggBalanceEnd::showResults(const balanceRound& round) {
  addResult("mgebResultsTime", "mg_eb_lose_timebar", getStringForGameTime(round.played), 56);
  addResult("mgebResultsDistance", "mg_eb_lose_distancebar", N(wholeYards(round.distance)), 152);
  addBest(round.difficulty, 310);
  addResult("mgebResultsReward", "mg_eb_lose_coinbar", N(coinAmount), 405);
}

void dialogEggBalanceEnd::addResult(const std::string& token, const std::string& bar, const std::string& value,
                                    double labelY) {
  rui->add<label>({.text = L(token), .font = face::AndesExtraBold, .size = 26, .at = {.y = labelY}})->shrinkTo(340);
  createTextField({.background = balanceArt(bar), .at = {.y = labelY + 47}})->setText(value);
}

void dialogEggBalanceEnd::addBest(const std::string& difficulty, double middle) {
  rui->add<image>({.file = balanceArt("mg_eb_lose_stopwatch"), .at = {.y = middle}});
  const auto addLine = [this](const std::string& text, double at) {
    rui->add<label>({.text = text, .font = face::AndesExtraBold, .size = 36, .at = {.x = 104, .y = at}})->anchorX = 1;
  };
  addLine(getStringForGameTime(balanceRecord::bestTime(difficulty)), middle - 18);
  addLine(N(wholeYards(balanceRecord::bestDistance(difficulty))), middle + 34);
}

void dialogEggBalanceEnd::appear() {
  move(*ui, {.alpha = 0, .time = 250, .from = true, .onComplete = [this] { dropCreature(); }});
  after(1000, [this] { stopAnim(); });
}

void dialogEggBalanceEnd::dropCreature() {
  for (auto& figure : eggui->children()) {
    figure->x = lying.x, figure->y = AS::screen().top - eggui->y - AS::h50;
    figure->rotation = 470;
    figure->setScale(.9);
    figure->visible = true;
    move(*figure, {.y = lying.y, .time = 300, .ease = ease::inExpo, .onComplete = [] { playSound("pop1"); }});
  }
}
