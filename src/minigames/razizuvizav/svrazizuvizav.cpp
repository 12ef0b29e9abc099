#include "minigames/razizuvizav/svrazizuvizav.h"
#include <fmt/ranges.h>
#include "app/audio.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/events/minigames.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "egg/eggshell.h"
#include "egg/tumbkinactor.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "framework/qvmath.h"
#include "minigames/dialogdifficulty.h"
#include "minigames/dialogminigameend.h"
#include "minigames/razizuvizav/codehistory.h"
#include "minigames/razizuvizav/dialogcodelesson.h"
#include "minigames/razizuvizav/thoughtbubbles.h"
#include "ui/button.h"

namespace {

const roomEntry razizuvizavEntry("razizuvizav", makeRoom<svRazizuvizav>, {.minigame = true, .needsFitEgg = true});

constexpr const char* guessingRecord = "mgRazizuvizav";

void logCode(const char* what, const code& c) { Log::debug("RAZIZUVIZAV: {} {}", what, fmt::format("{}", c)); }

std::shared_ptr<svRazizuvizav> razizuvizavOnScreen() {
  return std::dynamic_pointer_cast<svRazizuvizav>(roomOnScreen());
}
const inspector::entry razizuvizavOffered(
    "razizuvizav",
    []() -> json {
      constexpr std::array names{"idle",  "tutorialPage", "tutorialPause", "difficultySelect",
                                 "intro", "input",        "checking",      "outro"};
      const auto r = razizuvizavOnScreen();
      if (!r) return {};
      return {{"state", names.at(static_cast<std::size_t>(r->playState))},
              {"secret", r->currentPattern},
              {"guess", r->desk->guess()},
              {"wheel", r->desk->wheelOpen()},
              {"attempts", r->attempts},
              {"pins", {r->lastPins.exact, r->lastPins.misplaced}}};
    },
    [](const inspector::path& what, const json& value) {
      if (!razizuvizavOnScreen() || what != inspector::path{"secret"} ||
          value.size() != razizuvizavOnScreen()->currentPattern.size())
        throw std::runtime_error("only the secret can be set, to one as long");
      value.get_to(razizuvizavOnScreen()->currentPattern);
    });

}  // namespace

svRazizuvizav::svRazizuvizav(vGame& h)
    : minigameRoom(h, {.analytics = "sveggmindroom", .background = "bgrazizuvizav"}),
      objects{egg->getPersonality()},
      scaleBefore(actor->ui->xScale),
      persistent(codeRecord::from(APP->session.user->getDataTable(guessingRecord))) {
  actor->x += eggshell::width / 2;
  actor->y = codeDesk::top;
  actor->ui->setScale(.75);
  actor->update();
  eggChair = host.ui->add<image>(
      {.file = codeArt("eggchair"), .at = {.x = actor->x, .y = actor->y - eggshell::height / 3, .index = 2}});
  history = ui->add<codeHistory>({.objects = objects});
  thoughts = ui->add<group>({});
  desk = ui->add<codeDesk>({.objects = objects,
                            .listens = [this] { return playState == states::input; },
                            .onSubmit = [this] { submitGuess(); }});
  quitButton = addQuitButton([this] {
    quitButton->visible = false;
    quit();
  });
  for (const char* sound : {"eggmindthoughtbubble", "pop1", "mechclick"}) APP->audio->loadSound(sound);
  showFace("eggmindDefault");
  applyEnergyCost(EM.emEnergyPenalty);
  startGame();
}

void svRazizuvizav::onDestroy() {
  minigameRoom::onDestroy();
  eggChair->destroy();
  actor->ui->setScale(scaleBefore);
}

// Before a turn

void svRazizuvizav::startGame() {
  quitButton->visible = true;
  if (tutorialMode())
    startTutorial(1);
  else
    startDifficultySelect();
}

void svRazizuvizav::startTutorial(int page) {
  playState = states::tutorialPage;
  openDialog<dialogCodeLesson>(
      {.page = page, .objects = objects, .onNext = whileHere([this, page] { tutorialPageRead(page); })});
}

void svRazizuvizav::tutorialPageRead(int page) {
  switch (page) {
    case 1: return startTutorial(2);
    case 2: return setDifficulty("easy");
    case 3: playState = states::tutorialPause; return then(2000, [this] { startTutorial(4); });
    default: playState = states::input;
  }
}

void svRazizuvizav::startDifficultySelect() {
  playState = states::difficultySelect;
  dialogDifficulty::Args choice{.title = L("emDifficultyTitle"),
                                .onChosen = whileHere([this](const std::string& key) { setDifficulty(key); })};
  for (std::size_t i = 0; auto& d : EM.difficulties)
    choice.descriptions.at(i++) = fill(L("emDescription" + d.name), {N(d.slots), N(d.objects), N(d.attempts)});
  difficultyDialog = openDialog<dialogDifficulty>(choice);
}

void svRazizuvizav::notifyDialogClosing(dialogBase& dialog) {
  if (&dialog == difficultyDialog.lock().get()) after(1, [this] { leave(); });
}

void svRazizuvizav::setDifficulty(const std::string& key) {
  difficulty = key == "easy" ? 0 : key == "medium" ? 1 : 2;
  setupRound();
}

// A turn

void svRazizuvizav::setupRound() {
  playState = states::intro;
  attempts = 0;
  lastPins = {};
  won.reset();
  currentPattern = drawSecret(row(), stage::random());
  logCode("Current pattern is", currentPattern);
  history->clearRows();
  thoughts->clear();
  desk->clearSlots();
  showFace("eggmindExcited");
  then(EM.emExcitedDuration, [this] { setupConcentrating(); });
}

void svRazizuvizav::setupConcentrating() {
  showFace("eggmindConcentrating");
  APP->audio->play("eggmindthoughtbubble");
  then(EM.emConcentratingDuration, [this] {
    thoughts->add<thoughtBubbles>({.foot = {actor->x, actor->y}, .onDone = [this] { startRound(); }});
  });
}

void svRazizuvizav::startRound() {
  playState = states::input;
  showFace("eggmindDefault");
  desk->setupDifficulty(row());
}

void svRazizuvizav::submitGuess() {
  playState = states::checking;
  const code guess = desk->guess();
  logCode("User submitted:", guess);
  const bool lesson = ++attempts == 1 && tutorialMode();
  if (lesson) {
    currentPattern = rigSecret(currentPattern, guess, row().objects);
    logCode("Tutorial pattern changed to", currentPattern);
  }
  lastPins = scoreGuess(currentPattern, guess);
  showFace("eggmindConcentrating");
  then(EM.emConcentratingDuration, [this, guess, lesson] {
    showResult(guess);
    APP->audio->play("swoosh3");
    if (lesson) startTutorial(3);
  });
}

void svRazizuvizav::showResult(const code& guess) {
  history->addRow(guess, lastPins);
  if (solved()) {
    showFace("eggmindExcited");
    APP->audio->play("chaching");
    return then(EM.emShowResultDuration, [this] {
      book([&] { bookWin(); });
      showOutro();
    });
  }
  if (attempts == row().attempts) return showOutro();
  showFace("eggmindDefault");
  playState = states::input;
}

// The end of a turn

void svRazizuvizav::quit() {
  constexpr std::array playing{states::tutorialPause, states::intro, states::input, states::checking};
  if (std::ranges::count(playing, playState) == 0) return;
  if (playState == states::intro) thoughts->clear();
  showOutro();
}

void svRazizuvizav::cutOff() {
  if (playState == states::checking && solved()) book([&] { bookWin(); });
}

/// The coins fly only when the results open.
void svRazizuvizav::bookWin() {
  if (won) return;
  if (attempts == 1) post(evtAchMinigame{"razizuvizav", 1, row().key()});
  persistent.countSolved(difficulty, attempts);
  APP->session.user->setDataTable(guessingRecord, recordWriter::write(persistent));
  const auto& prizes = EM.emRewardTable.at(objects.personality);
  const std::size_t drawn = drawByWeight(prizes);
  won = winnings{row().payoutFor(attempts), prizes[drawn], static_cast<int>(drawn) + 1};
  if (!won->prize.isCoins()) host.house->adjustItem(won->prize.name, {.count = 1});
  host.payAhead(coinsWon());
}

void svRazizuvizav::showOutro() {
  playState = states::outro;
  timedEvent.cancel();
  showFace("eggmindDefault");
  reportResult();
  const auto answered = whileHere([this](const std::string& key) {
    if (!playsAgain(key)) return;
    if (!tutorialMode()) applyEnergyCost(EM.emEnergyPenalty);
    startGame();
  });
  fillResults(*openDialog<dialogMinigameEnd>({.host = host, .coinAmount = coinsWon(), .callback = answered}));
}

void svRazizuvizav::reportResult() const {
  json result{{"difficulty", row().name}, {"guesses", attempts}, {"coins", won ? won->payout : 0}};
  if (won) result["prize"] = won->prize.name;
  if (won && won->prize.isCoins()) result["coinPrizeValue"] = won->prize.value;
  APP->AT("sveggmindresults", result);
}

void svRazizuvizav::fillResults(dialogMinigameEnd& dialog) const {
  group& rui = *dialog.rui;
  const double middle = dialog.dbg->x, top = dialog.dbg->boundsInParent().top;
  const auto folder = rui.add<image>({.file = codeArt("solutionfolder"), .at = {.x = middle, .y = top + 124}});
  const double scale = std::array{.75, .7, .6}.at(difficulty);
  objects.addRow(rui, currentPattern, folder->width() - 32, {.x = middle, .y = folder->y + 12, .scale = scale});

  const auto caption = dialog.addLabel(L("emGuessesLabel"), top + 224);
  const auto guesses = dialog.createTextField({.background = codeArt("guessesbar"), .at = {.y = caption->y}});
  guesses->setText(attempts);
  caption->x = middle - (guesses->width() + 12) / 2;
  guesses->x = middle + (caption->width() + 12) / 2;

  dialog.addLabel(L("peResultReward"), top + 274);
  const auto gift = rui.add<image>({.file = codeArt("rewardbox"), .at = {.x = middle, .y = top + 352, .scale = .8}});
  const place inside{.x = middle, .y = gift->y - 8, .scale = .7};
  if (won && won->prize.isCoins()) rui.add<image>({.file = "art/menus/bank/b1.png", .at = inside});
  if (won && !won->prize.isCoins()) objects.add(rui, won->picture, inside);

  const auto reward = dialog.createTextField(
      {.background = "art/minigames/pattyegg/coinreward.png", .at = {.x = middle, .y = top + 446, .scale = .85}});
  dialog.borrowCameraAndCounter();
  dialog.startWithDelay(reward);
}
