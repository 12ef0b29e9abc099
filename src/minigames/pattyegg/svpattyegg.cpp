/*
 * Runs patty egg as a chain of delayed steps. `startGame` slides in a card, `setupRound` adds a
 * pad, `showPattern` plays the pattern and `beginEntry` opens the pads; taps arrive in `judge`,
 * and a finished pattern leads through `turnWon` to the next card. A wrong tap, the step clock or
 * the quit key end in `showOutro`, which books the game and shows the results. `playState` decides
 * whether pads listen and time runs, and `running` whether there is a game to book.
 */
#include "minigames/pattyegg/svpattyegg.h"
#include "app/audio.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/events/minigames.h"
#include "data/modeluser.h"
#include "egg/eggshell.h"
#include "egg/tumbkinactor.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "minigames/dialogminigameend.h"
#include "ui/button.h"

namespace {

const roomEntry pattyeggEntry("pattyegg", makeRoom<svPattyEgg>, {.minigame = true, .needsFitEgg = true});

constexpr const char* recordName = "mgPattyEgg";
constexpr int turnsOfABeginner = 3;

std::string art(const std::string& name) { return "art/minigames/pattyegg/" + name + ".png"; }

struct padManner {
  const char *sound, *face;
};
padManner mannerOf(pad p) {
  constexpr std::array<padManner, 4> all{{{"tap_up", "pattyTapUp"},
                                          {"tap_left", "pattyTapLeft"},
                                          {"tap_center", "pattyTapCenter"},
                                          {"tap_right", "pattyTapRight"}}};
  // Pads count from 1 and the array from 0: `pad::left`, which is 2, takes entry 1.
  return all.at(static_cast<std::size_t>(p) - 1);
}

std::shared_ptr<group> addCard(group& into, const std::string& picture, label::Args words) {
  const auto card = into.add<group>({});
  // Added before the label, so that the words lie on top of it.
  card->add<image>({.file = art(picture)});
  words.font = face::AndesExtraBold;
  words.ink = inks::white;
  card->add<label>(words);
  return card;
}

std::shared_ptr<group> addTurnCard(group& into, int turn) {
  return addCard(into, "roundcard", {.text = std::to_string(turn), .size = 72, .at = {.x = 52}});
}

std::shared_ptr<svPattyEgg> pattyOnScreen() { return std::dynamic_pointer_cast<svPattyEgg>(roomOnScreen()); }
const inspector::entry pattyeggOffered(
    "pattyegg",
    []() -> json {
      // Indexed by the value of `playState`, so the names must stand in the order of `states`.
      constexpr std::array names{"idle", "input", "showingTap", "timedOut", "roundOver"};
      const auto r = pattyOnScreen();
      if (!r) return {};
      return {{"state", names.at(static_cast<std::size_t>(r->playState))},
              {"pattern", r->game.currentPattern},
              {"points", r->game.cumulativeScore},
              {"tutorial", r->tutorialMode},
              {"hint", r->pads->pointing()}};
    },
    [](const inspector::path& what, const json& value) {
      // An equal length keeps `tapped` within the pattern and the turn's number, which is that
      // length, unchanged.
      if (!pattyOnScreen() || what != inspector::path{"pattern"} ||
          value.size() != pattyOnScreen()->game.currentPattern.size())
        throw std::runtime_error("only the pattern can be set, to one as long");
      value.get_to(pattyOnScreen()->game.currentPattern);
    });

}  // namespace

svPattyEgg::svPattyEgg(vGame& h) : minigameRoom(h, {.analytics = "svpattyroom", .background = "bgpattyegg"}) {
  json stored = APP->session.user->getDataTable(recordName);
  recordReader::read(stored, record);
  // A best of 2 completed turns still gets the hints, a best of 3 does not.
  tutorialMode = record.roundsCompleted < turnsOfABeginner;

  // It hangs in the host's `ui`, not in the room's own, so `onDestroy` removes it separately.
  dancePlatform = host.ui->add<sprite>({.file = art("danceplatform"),
                                        .sequences = {{.name = "dancePlatform", .frames = {1, 2, 3, 4}, .time = 2000}},
                                        .at = {.x = actor->x, .y = actor->y, .index = 2}});
  scoreBar = ui->add<valueField>({.background = art("scorebar")});
  followWindow(*scoreBar, [this](const box& window) {
    scoreBar->x = window.right - scoreBar->bg->width() / 2 - 8;
    scoreBar->y = window.bottom - scoreBar->bg->height() / 2 - 8;
  });
  // They also listen while a right tap is shown, so the next tap need not wait.
  pads =
      ui->add<pattyPads>({.foot = {actor->x, actor->y},
                          .listens = [this] { return playState == states::input || playState == states::showingTap; },
                          .onTap = [this](pad p) { judge(p); }});
  quitButton = addQuitButton([this] {
    quitButton->visible = false;
    showOutro();
  });
  for (pad p : allPads) APP->audio->loadSound(mannerOf(p).sound);
  for (const char* sound : {"pattyeggwrongzone", "yeah1", "alarm1"}) APP->audio->loadSound(sound);
  startGame();
}

void svPattyEgg::onDestroy() {
  minigameRoom::onDestroy();
  dancePlatform->destroy();
  // The room can close in the middle of a show, while the eyes follow a pad.
  if (!actor->destroyed()) actor->eyeNoFollow();
}

// The course of a turn

void svPattyEgg::startGame() {
  // Charged for each game, since another one from the results starts here, too.
  applyEnergyCost(PE.peEnergyPenalty);
  game = {};
  // From now until `showOutro`, `cutOff` has something to book.
  running = true;
  scoreBar->setText(format_num(0));
  quitButton->visible = true;
  showFace("pattyDefault");
  showSlidePopup(1);
}

void svPattyEgg::showSlidePopup(int turn) {
  card =
      turn > 1 ? addTurnCard(*ui, turn) : addCard(*ui, "popupbg", {.text = L("pePopupBody"), .size = 36, .width = 500});
  const double half = card->width() / 2;
  card->x = AS::screen().left - half;
  card->y = actor->y - eggshell::height;  // above its face
  const auto begin = [this] {
    std::exchange(card, nullptr)->destroy();
    setupRound();
  };
  APP->audio->play("swoosh3");
  move(*card, {.x = AS::w50, .time = PE.peSlideInDuration, .ease = ease::outQuad});
  // The way out waits for the way in and the pause: with 300 and 1000 ms it starts after 1300.
  move(*card, {.x = AS::screen().right + half,
               .time = PE.peSlideOutDuration,
               .delay = PE.peSlideInDuration + PE.peSlideHoldDuration,
               .ease = ease::inQuad,
               .onStart = [] { APP->audio->play("swoosh2"); },
               .onComplete = begin});
}

void svPattyEgg::setupRound() {
  game.beginTurn(stage::random());
  showFace("pattyExcited");
  then(PE.peDelayStartHighlight, [this] {
    showFace("pattyDefault");
    showPattern(0);
  });
}

void svPattyEgg::showPattern(std::size_t step) {
  const pad p = game.currentPattern.at(step);
  pads->show(p, pattyPads::look::lit);
  APP->audio->play(mannerOf(p).sound);
  actor->eyeFollow(pads->centre(p));
  // The dark gap before the next call makes the same pad twice in a row visible as two flashes.
  // After the last pad there is no gap: entry begins at once.
  then(PE.peHighlightDuration, [this, next = step + 1] {
    pads->darken();
    actor->eyeNoFollow();
    if (next == game.currentPattern.size()) return beginEntry();
    then(PE.peDelayNextDuration, [this, next] { showPattern(next); });
  });
}

void svPattyEgg::beginEntry() {
  if (!dancePlatform->playing()) dancePlatform->play();
  // Without this, time since the last frame would count against the first tap.
  lastTimestamp = clock::wall();
  // Held through all later turns, too, until `showOutro` or the closing room lets go.
  holdDialogs(true);
  awaitTap();
}

void svPattyEgg::awaitTap() {
  playState = states::input;
  idleTime = 0;
  // Each awaited tap gets the full time again; nothing saved is carried over.
  stepTimeLeft = PE.peTimePerStepDuration;
  showFace("pattyDefault");
}

/// A quick player is never held up: the show of this tap takes the place of the last one's.
void svPattyEgg::judge(pad p) {
  // After the last right tap the pads still listen while it is shown. One more tap would make
  // `expected` read past the end of the pattern, where `at` throws.
  if (game.repeated()) return;
  const bool right = game.tap(p);
  // `roundOver` stops the pads from listening, so nothing can follow a wrong tap.
  playState = right ? states::showingTap : states::roundOver;
  pads->show(p, right ? pattyPads::look::right : pattyPads::look::wrong);
  scoreBar->setText(format_num(game.cumulativeScore));
  react(p);
  APP->audio->play(right ? mannerOf(p).sound : "pattyeggwrongzone");
  if (right) return then(PE.peShowTapResultDuration, [this] { rightTapShown(); });
  then(PE.peShowEndResults, [this] {
    dancePlatform->pause();
    showOutro();
  });
}

void svPattyEgg::react(pad p) {
  showFace(mannerOf(p).face);
  // A velocity below zero points upwards. The center pad changes only the face.
  if (p == pad::up) hop = hopping{.velocity = PE.peJumpBaseImpulse};
  if (p == pad::left) actor->impulse(-PE.peLeanImpulse);
  if (p == pad::right) actor->impulse(PE.peLeanImpulse);
}

void svPattyEgg::rightTapShown() {
  pads->darken();
  if (game.repeated())
    turnWon();
  else
    awaitTap();
}

void svPattyEgg::turnWon() {
  playState = states::roundOver;
  // `startGame` does not turn it on again, so further games in this room go without hints.
  if (game.currentLevel() == PE.peTutorialLastRound) tutorialMode = false;
  dancePlatform->pause();
  APP->audio->play("yeah1");
  showFace("pattyRoundCompleted");
  then(PE.peShowTapResultDuration, [this] {
    showFace("pattyDefault");
    // The pattern grows only in `setupRound`, so this is still the turn just won: after turn 3, 3
    // is posted and the next card says 4.
    post(evtAchMinigame{"pattyegg", game.currentLevel(), "hard"});
    showSlidePopup(game.currentLevel() + 1);
  });
}

// Each frame

void svPattyEgg::update() {
  if (!std::exchange(updated, true)) Log::info("svPattyEgg updated");
  // Goes first, because `updateHop` adds its offset to the place the creature has taken in this
  // frame.
  minigameRoom::update();
  updateTutorial();
  updateHop();
  updateStepClock();
}

void svPattyEgg::updateTutorial() {
  if (!tutorialMode || playState != states::input || pads->pointing()) return;
  idleTime += APP->fdiff;
  if (idleTime < PE.peTutorialPromptDelay) return;
  // Back to zero, so the hint returns after another full delay. Time does not count while the
  // glove is still pointing.
  idleTime = 0;
  pads->pointAt(game.expected());
}

/// The creature has put itself back on the floor in this frame: it is up at once, and sinks as the velocity shrinks.
void svPattyEgg::updateHop() {
  if (!hop) return;
  // The velocity serves as the height itself, not as a step. From -30, with a pull that starts at
  // 0 and grows by 1 each frame, the creature stands at -29, -27, -24, -20, -15, -9 and -2; the
  // next value is 6, and the hop is over.
  hop->pull += PE.peJumpBaseGravity * APP->fdiff;
  hop->velocity += hop->pull;
  if (hop->velocity >= 0) return hop.reset();
  actor->ui->y += hop->velocity;
}

void svPattyEgg::updateStepClock() {
  // The timestamp moves on in every state, so time spent on showing a tap is not charged to the
  // next one. A wall clock that has been set back gives a negative `elapsed`, which is ignored.
  const std::int64_t now = clock::wall(), elapsed = now - std::exchange(lastTimestamp, now);
  if (playState != states::input || elapsed <= 0) return;
  stepTimeLeft -= elapsed;
  if (stepTimeLeft > 0) return;
  // Leaving `input` stops this clock and the pads, so the alarm sounds once.
  playState = states::timedOut;
  pads->darken();
  APP->audio->play("alarm1");
  then(1000, [this] { showOutro(); });
}

// The end of a game

void svPattyEgg::keepRecord() {
  record.count(game);
  APP->session.user->setDataTable(recordName, recordWriter::write(record));
}

void svPattyEgg::cutOff() {
  // Before the start and after `showOutro` there is nothing to book.
  if (!running) return;
  book([&] {
    keepRecord();
    // `running` stays true, as the player may come back and play on. A later call therefore passes
    // the whole total again, not just what was added.
    host.payAhead(game.total());
  });
}

void svPattyEgg::showOutro() {
  // The quit key and a pending step can both lead here; the first one ends the game and the other
  // finds `running` false.
  if (!std::exchange(running, false)) return;
  playState = states::roundOver;
  // When the player quits during a show, the next step of the chain would otherwise still run
  // behind the results.
  timedEvent.cancel();
  if (card) std::exchange(card, nullptr)->destroy();
  pads->darken();
  actor->eyeNoFollow();
  showFace("pattyDefault");
  APP->AT("svpattyresults", {{"roundsCompleted", game.turnsCompleted()}, {"coins", game.cumulativeScore}});
  // Has to come before `showResults`, whose dialog would otherwise wait in the queue.
  holdDialogs(false);
  book([&] {
    // The record comes first, so the high score on the slate already includes this game.
    keepRecord();
    showResults();
  });
}

void svPattyEgg::showResults() {
  const auto answered = whileHere([this](const std::string& key) {
    if (playsAgain(key)) startGame();
  });
  const auto dialog = openDialog<dialogMinigameEnd>({.host = host, .coinAmount = game.total(), .callback = answered});
  const box slate = dialog->dbg->boundsInParent();
  const auto turns = addTurnCard(*dialog->rui, game.turnsCompleted());
  turns->setScale(.9);
  turns->x = slate.centre().x, turns->y = slate.top + 122;

  double top = turns->boundsInParent().bottom + 4;
  // Places a label with its field below and moves `top` on: from 200, the label stands at 219, the
  // field at 266, and the next line begins at 296.
  const auto addLine = [&](const std::string& token, const std::string& bar, double textOffset = 0) {
    dialog->addLabel(L(token), top + 19);
    top += 96;
    return dialog->createTextField(
        {.background = art(bar), .textOffset = textOffset, .at = {.x = turns->x, .y = top - 30, .scale = .85}});
  };
  // The points from taps alone; the bonus for completed turns is part of the high score and the
  // reward.
  addLine("peResultScore", "endslatescore")->setText(game.cumulativeScore);
  addLine("peResultHighScore", "bestscore", -56)->setText(record.highScore);
  const auto reward = addLine("peResultReward", "coinreward");
  // Comes before the payment, so that the counter is in front and the coins have their place to
  // fly in when `startWithDelay` sets them off.
  dialog->borrowCameraAndCounter();
  dialog->startWithDelay(reward);
}
