#include "minigames/balance/sveggbalance.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/events/minigames.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "minigames/balance/balancerecord.h"
#include "minigames/balance/carriedegg.h"
#include "minigames/balance/developerreadouts.h"
#include "minigames/balance/dialogeggbalanceend.h"
#include "minigames/balance/scrollingbackground.h"
#include "minigames/countdown.h"
#include "minigames/dialogdifficulty.h"
#include "stage/device.h"
#include "stage/sound.h"
#include "ui/button.h"
#include "ui/sounds.h"

namespace {

const roomEntry eggbalanceEntry("eggbalance", makeRoom<svEggBalance>, {.minigame = true, .needsFitEgg = true});

constexpr int musicChannel = 4, windChannel = 13, tickChannel = 14;
constexpr double fadeTime = 250;

/// Nobody touches the screen during a round. It may go dark again a while after the last one.
void keepScreenLit(bool lit) {
  static timer release;
  release.cancel();
  if (lit) return device::setIdleTimer(false);
  if (APP && !APP->destroyed()) release = APP->after(10000, [] { device::setIdleTimer(true); });
}

json balanceValues() {
  const auto room = std::dynamic_pointer_cast<svEggBalance>(roomOnScreen());
  if (!room) return {};
  constexpr std::array names{"tutorial", "select", "ready", "playing", "paused", "falling", "ended", "over", "leaving"};
  json all{{"state", names.at(static_cast<std::size_t>(room->state))}};
  if (const auto& r = room->round)
    all.update({{"difficulty", r->difficulty}, {"lean", r->lean}, {"mph", r->milesPerHour()}, {"coins", r->coins()}});
  return all;
}

const inspector::entry balanceOffered("balance", balanceValues);

}  // namespace

svEggBalance::svEggBalance(vGame& h)
    : minigameRoom(h, {.analytics = "svbalanceroom"}), debug(APP->env > Application::ENV_BETA) {
  host.setBG();  // houses have none for this room: the road fills the window
  host.dbui->visible = false;
  road = host.ui->add<scrollingBackground>({.settings = EB.road, .at = {.index = 1}});
  carried = host.ui->add<carriedEgg>({.actor = actor, .home = host.gamelayer, .at = {.index = 2}});
  readouts = ui->add<balanceReadouts>({});
  gameui = ui->add<group>({.at = {.alpha = 0}});
  gameui->touchable = false;
  quitButton = addQuitButton([this] { handleABK(); });
  gameui->insert(quitButton);
  if (debug) addDeveloperTools();

  for (auto* name : {"musicnhood2", "mg_eb_countdown"}) APP->audio->loadStream(name);
  for (auto* name :
       {"mg_eb_stopwatchtick", "mg_eb_fall", "mg_eb_windgust1", "mg_eb_windgustheavy1", "mg_eb_windgustheavy2"})
    APP->audio->loadSound(name);

  tilt::setFrequency(50);
  hear<accelerometer>([this](auto& e) { hand.tilt.read(e); });
  hear<keyEvent>([this](auto& e) { e.taken = hand.keys.press(e.name, e.down) || e.taken; });
  after(250, [this] { showTutorial(); });
}

void svEggBalance::onDestroy() {
  minigameRoom::onDestroy();
  if (results) results->destroy();
  carried->destroy();
  road->destroy();
  host.dbui->visible = true;
  if (!actor->shiny) tilt::setFrequency(10);
  if (debug && APP) APP->removeDebugBar();
}

void svEggBalance::update() {
  if (state == states::playing) play();
  if (state == states::ended) stopGame();
  carried->live(mood());
}

std::string svEggBalance::mood() const {
  if (state == states::playing || state == states::ready) return round->mood();
  if (state == states::falling) return "ebLose";
  return results ? "ebFallen" : "ebDefault";
}

std::vector<std::shared_ptr<node>> svEggBalance::notInPhoto() {
  std::vector<std::shared_ptr<node>> all{gameui, counting, pausedText, developer};
  std::erase(all, nullptr);
  return all;
}

// Before a round

void svEggBalance::showTutorial() {
  using enum dialogBalancePage::pages;
  if (balanceRecord::hasSeen(balanceRecord::steeringPages)) return showDifficultySelectDialog();
  showPage(steering, [this] {
    showPage(speed, [this] {
      balanceRecord::setSeen(balanceRecord::steeringPages);
      startGame("easy");
    });
  });
}

void svEggBalance::showPage(dialogBalancePage::pages page, std::function<void()> onClosed) {
  state = states::tutorial;
  openDialog<dialogBalancePage>({.page = page, .onClosed = whileHere(std::move(onClosed))});
}

void svEggBalance::showDifficultySelectDialog() {
  state = states::select;
  openDialog<dialogDifficulty>({.title = L("mgebDiffTitle"),
                                .text = L("mgebDiffDesc"),
                                .onClosed = whileHere([this](const std::string& key) { startGame(key); })});
}

void svEggBalance::notifyDialogClosing(dialogBase&) {
  if (state != states::select) return;
  state = states::leaving;
  leave();
}

void svEggBalance::startGame(const std::string& difficulty) {
  keepScreenLit(true);
  holdDialogs(true);
  round.emplace(difficulty);
  hand.keys.now = {};
  carried->enter(*round);
  if (debug) developer = ui->add<developerReadouts>({.beside = *readouts});
  showReadouts();
  playSound("swoosh3");
  APP->audio->play("musicnhood2", {.channel = musicChannel, .loops = -1, .fadein = fadeTime});
  getReady();
}

void svEggBalance::getReady() {
  state = states::ready;
  then(1000, [this] { counting = ui->add<countdown>({.onDone = [this] { beginPlay(); }}); });
}

void svEggBalance::destroyGetReady() {
  if (const auto old = std::exchange(counting, nullptr)) old->destroy();
}

// The round

void svEggBalance::beginPlay() {
  destroyGetReady();
  APP->audio->play("mg_eb_stopwatchtick", {.channel = tickChannel, .loops = -1, .fadein = fadeTime});
  showGameUI();
  round->wind.changeSoon();
  state = states::playing;
}

void svEggBalance::play() {
  const int minutes = round->minutes();
  hand.keys.step(frameTime);
  round->step(frameTime, hand.now(), stage::random());
  road->speed = round->walkingSpeed();
  road->tilt = round->hand.angle / EB.floorTiltRotationDivisor;
  carried->show(*round);
  showReadouts();
  const std::string gust = round->wind.gust();
  if (!gust.empty() && !APP->audio->isChannelPlaying(windChannel) && stage::random().chance(.05))
    APP->audio->play(gust, {.channel = windChannel});
  if (round->minutes() != minutes) reportMinutes();
  if (round->fallen()) fall();
}

void svEggBalance::showReadouts() {
  readouts->show(*round);
  if (developer) developer->show(*round, hand.tilt);
}

void svEggBalance::reportMinutes() { post(evtAchMinigame{"eggbalance", round->minutes(), round->difficulty}); }

void svEggBalance::fall() {
  state = states::falling;
  hideGameUI();
  carried->topple(*round);
  playSound("mg_eb_fall");
  then(carriedEgg::fallTime, [this] { endRound(); });
}

// Its end

bool svEggBalance::inRound() const {
  return state == states::ready || state == states::playing || state == states::paused || state == states::falling;
}

void svEggBalance::handleABK() { endRound(); }

void svEggBalance::cutOff() { endRound(); }

/// Every round ends here, once. The screen follows on the next frame, if there is one.
void svEggBalance::endRound() {
  if (!inRound()) return;
  state = states::ended;
  book([&] {
    balanceRecord::checkForHighScore(*round);
    applyEnergyCost(EB.energyPenalty);
    host.payAhead(round->coins());
  });
  timedEvent.cancel();
  destroyGetReady();
  for (const int channel : {musicChannel, windChannel, tickChannel}) APP->audio->stop(channel);
  keepScreenLit(false);
}

void svEggBalance::stopGame() {
  hideGameUI();
  if (const auto old = std::exchange(developer, nullptr)) old->destroy();
  if (pausedText) pausedText->visible = false;
  road->speed = road->tilt = 0;
  carried->putAway();
  holdDialogs(false);
  if (balanceRecord::hasSeen(balanceRecord::windPage)) return showEndGameDialog();
  showPage(dialogBalancePage::pages::wind, [this] {
    balanceRecord::setSeen(balanceRecord::windPage);
    showEndGameDialog();
  });
}

void svEggBalance::showEndGameDialog() {
  state = states::over;
  reportMinutes();
  const int coins = round->coins();
  const auto answer = [this](const std::string& key) {
    leaveResults(key);
    return false;
  };
  results = openDialog<dialogEggBalanceEnd>({.host = host, .coinAmount = coins, .callback = answer});
  results->showResults(*round);
  results->borrow(actor->ui);
  results->borrowCameraAndCounter();
  APP->AT("svbalanceresults", {{"difficulty", round->difficulty},
                               {"distance", wholeYards(round->distance)},
                               {"time", std::round(round->played / 100) / 10},
                               {"reward", coins}});
}

void svEggBalance::leaveResults(const std::string& key) {
  if (std::exchange(state, states::leaving) == states::leaving) return;
  results->stopAnim();
  results->enableButtons(false);
  if (host.screenCapButton) host.screenCapButton->setEnabled(false);
  move(*results->ui, {.alpha = 0, .time = fadeTime, .onComplete = [this, key] {
                        std::exchange(results, nullptr)->close();
                        carried->putAway();
                        if (playsAgain(key)) showDifficultySelectDialog();
                      }});
}

// Buttons

void svEggBalance::showGameUI() {
  moves().cancel(*gameui);
  move(*gameui, {.alpha = 1, .time = fadeTime, .onComplete = [this] { gameui->touchable = true; }});
}

void svEggBalance::hideGameUI() {
  gameui->touchable = false;
  moves().cancel(*gameui);
  move(*gameui, {.alpha = 0, .time = fadeTime});
}

void svEggBalance::addDeveloperTools() {
  APP->addDebugBar();
  gameui->add<button>({.defaultFile = "art/menus/quickbtnbg.png",
                       .label = "Pause",
                       .onRelease = [this] { togglePause(); },
                       .at = {.x = 700, .y = 50, .scale = .6, .id = "pause"}});
  pausedText = ui->add<label>({.text = "Paused",
                               .font = face::AndesExtraBold,
                               .size = 48,
                               .ink = {0, 0, .5f},
                               .at = {.x = AS::w50, .y = AS::h30, .visible = false}});
}

void svEggBalance::togglePause() {
  playSound("uibeep");
  if (state == states::playing) {
    state = states::paused;
    road->speed = 0;
    for (const int channel : {musicChannel, tickChannel}) sound::pause(channel);
  } else if (state == states::paused) {
    for (const int channel : {musicChannel, tickChannel}) sound::resume(channel);
    getReady();
  }
  pausedText->visible = state == states::paused;
}
