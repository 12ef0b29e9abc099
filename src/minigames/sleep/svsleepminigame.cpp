/*
 * Runs a round of the dream game from tutorial or countdown through play to one of its ends. While
 * playing, update moves the bindles, checks for an end and asks waves for new ones, and the events
 * of cuts and bursts lead to comboTracker and pointAdder. endGame settles what is still falling,
 * saves and dissolves the dream; a bomb takes the longer way through dropBomb before toBedroom
 * hands the egg back. A penalty is stored by dropBomb and taken just once, by toBedroom or by
 * cutOff if the view closes first.
 */
#include "minigames/sleep/svsleepminigame.h"
#include <fmt/format.h>
#include "app/audio.h"
#include "app/events.h"
#include "app/tuning.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/itemdef.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "egg/tumbkinactor.h"
#include "framework/followwindow.h"
#include "items/inventory.h"
#include "minigames/countdown.h"
#include "minigames/sleep/dreambindle.h"
#include "minigames/sleep/dreamscenery.h"
#include "minigames/sleep/sleeptuning.h"
#include "stage/device.h"
#include "stage/shape.h"
#include "ui/button.h"

minigameTuning<sleepTuning> SM("sleep");

namespace {

const roomEntry sleepmgEntry("sleepmg", makeRoom<svSleepMinigame>, {.minigame = true});

constexpr int dreamChannel = 5, bombChannel = 6;
constexpr double beyondAnyWindow = 8000;
constexpr double bombPause = 1500, bombFall = 1500, bombSmoke = 1500;
constexpr int explosionPictures = 12;

json dreamValues() {
  const auto room = std::dynamic_pointer_cast<svSleepMinigame>(roomOnScreen());
  if (!room) return {};
  // Indexed by playState, so a new state needs its name at the matching place.
  constexpr std::array states{"tutorial", "get ready", "playing", "quit", "rested", "bombed", "timed out"};
  return {{"state", states.at(room->playState)}, {"tier", room->waves.currentTier()},
          {"world", room->smgbgui->eggPerson},   {"bindles", room->bindle.size()},
          {"restPoints", room->restPoints},      {"personalityPoints", room->personalityPoints}};
}
/// What stands around the bedroom comes back gently: no overlay hides it.
void fadeInAround(vGame& screen) {
  std::vector<std::shared_ptr<node>> around{screen.mui, screen.camui, screen.btnBack};
  if (screen.inv) around.push_back(screen.inv->ui);
  // With from, the 0 is where alpha starts and not where it ends.
  for (auto& n : around)
    if (n) screen.move(*n, {.alpha = 0, .time = 250, .from = true});
}

const inspector::entry dreamOffered("dream", dreamValues);

}  // namespace

svSleepMinigame::svSleepMinigame(vGame& h) : minigameRoom(h, {.analytics = "svsleepmg"}) {
  // Must come before the test of tutorialCompleted below.
  loadData();
  actor->setMood("sleep");
  egg->sleep();
  actor->update();
  actor->busy = true;
  actor->ui->alpha = 0;
  addLayers();
  hear<evtRopeSevered>([this](auto& e) { comboTracker(e); });
  hear<evtParticlesReleased>([this](auto& e) { pointAdder(e); });
  hear<evtViewClosed>([this] { cutOff(); });  // while the stat engine still has the egg
  // Holds for all physics until onDestroy sets the values back.
  physics::setIterations(16, 6);

  for (const char* name : {"bedtime_music", "bomb_music", "mg_eb_countdown"}) APP->audio->loadStream(name);
  for (const char* name :
       {"mg_eb_fall", "bomb_explode", "personality_change", "minigame_win", "baa1", "baa2", "baa3", "rope_cut"})
    APP->audio->loadSound(name);
  APP->audio->play("bedtime_music", {.channel = dreamChannel, .loops = -1, .fadein = 250});

  if (persistent["tutorialCompleted"] == 0)
    startTutorial();
  else
    showGetReady();
}

/// The creature and the particles lie between the scenery and the play.
void svSleepMinigame::addLayers() {
  // This goes into the host's ui, just behind the game layer, and not into the room's own, so
  // onDestroy has to remove it by hand.
  smgbgui = host.ui->add<dreamScenery>({.egg = egg, .at = {.index = host.ui->indexOf(*host.gamelayer->ui)}});
  smgbotui = ui->add<group>({});
  // It lies under smgui, so a sheep gets a touch first and passes it on by returning false.
  ui->add<touchArea>({.width = beyondAnyWindow, .height = beyondAnyWindow})->onTouch([this](touch& t) {
    return onTouch(t);
  });
  smgui = ui->add<group>({});
  walls = smgui->add<group>({});
  quitButton = ui->add<button>({.defaultFile = "art/menus/btn_back.png",
                                .onRelease = [this] { endGame(STATE_QUIT); },
                                .at = {.alpha = 0, .id = "quit"}});
  followWindow(*this, [this](const box& window) {
    quitButton->x = window.left + quitButton->width() / 2 + B.edgeBuffer;
    quitButton->y = window.bottom - quitButton->height() / 2 - B.edgeBuffer;
    addWalls(window);
  });
}

void svSleepMinigame::addWalls(const box& window) {
  constexpr double thick = 100;
  // The walls are built anew whenever the window changes; without this the old ones would stay in
  // the way.
  walls->clear();
  // For a window from 0 to 1000 the middles are -50 and 1050, which puts the inner faces exactly
  // on the edges.
  for (const double middle : {window.left - thick / 2, window.right + thick / 2})
    physics::add(walls->add<group>({.at = {.x = middle}}), {.kind = physics::bodyArgs::still,
                                                            .size = point{thick, beyondAnyWindow},
                                                            .category = dreambody::wall,
                                                            .mask = dreambody::sheep});
}

void svSleepMinigame::loadData() {
  persistent = APP->session.user->getDataTable("Sleepmg");
  if (!persistent.is_object()) persistent = json::object();
  // emplace leaves a value that is already there untouched, so a finished tutorial stays finished.
  persistent.emplace("tutorialCompleted", 0);
}

void svSleepMinigame::saveData() { APP->session.user->setDataTable("Sleepmg", persistent); }

void svSleepMinigame::onDestroy() {
  minigameRoom::onDestroy();
  physics::setIterations(8, 3);
  smgbgui->destroy();
  actor->busy = false;
  actor->ui->alpha = 1;
  // The app or its audio may be gone before the room is.
  if (APP && APP->audio)
    for (const int channel : {dreamChannel, bombChannel}) APP->audio->stop(channel);
  // What follows touches the host, which may be closing itself; all that doesn't depend on it is
  // done above.
  if (host.destroyed()) return;
  host.enableButtons(false);
  host.sleepmgDisabled = true;
  host.noPhotoPrompt = false;
}

// The round

void svSleepMinigame::update() {
  // The scenery still moves after the end, while it dissolves.
  smgbgui->update();
  if (ended()) return;
  if (timedOut()) return endGame(STATE_TIMED_OUT);
  updateTouch();
  if (playState == STATE_TUTORIAL) updateTutorial();
  if (playState == STATE_PLAYING) play();
}

bool svSleepMinigame::timedOut() const {
  // A swipe in progress holds off the time-out, and as long as inactiveTimer is empty there is
  // none.
  return !swipe && inactiveTimer && APP->gtime - *inactiveTimer > SM.SLEEPMG_INACTIVE_TIMEOUT;
}

void svSleepMinigame::showGetReady() {
  playState = STATE_GET_READY;
  after(1000, [this] { smgui->add<countdown>({.onDone = [this] { startPlay(); }}); });
}

void svSleepMinigame::startPlay() {
  playState = STATE_PLAYING;
  playBegan = inactiveTimer = APP->gtime;
  move(*quitButton, {.alpha = 1, .time = 500});
}

void svSleepMinigame::play() {
  smgbgui->followPersonality();
  // Tested before the bomb: if both happen in one frame, the round ends as rested.
  if (egg->stat(eggstat::energy) >= egg->spec(eggstat::energy).base - SM.SLEEPMG_FULL_REST_OFFSET_END)
    return endGame(STATE_RESTED);
  if (std::ranges::any_of(bindle, [](auto& b) { return b->style == bindleStyle::BOMB && b->isReleased(); }))
    return endGame(STATE_BOMBED);
  // Told before waves.step, so that a wave beginning in this very frame already takes the miss
  // into account.
  if (updateBindles()) waves.missed();
  for (const auto next : waves.step(APP->gtime - *playBegan))
    after(next.delay, [this, next] { addBindle(next.style); });
}

std::shared_ptr<dreambindle> svSleepMinigame::addBindle(bindleStyle style) {
  return bindle.emplace_back(
      smgui->add<dreambindle>({.style = style, .tutorial = playState == STATE_TUTORIAL, .layer = host.gamelayer}));
}

bool svSleepMinigame::updateBindles() {
  for (auto& b : bindle) b->update();
  // Has to be looked for before the destroyed ones are erased. One that was released first is no
  // miss.
  const bool missed = std::ranges::any_of(bindle, [](auto& b) { return b->destroyed() && !b->isReleased(); });
  std::erase_if(bindle, [](auto& b) { return b->destroyed(); });
  return missed;
}

// Its ends

void svSleepMinigame::endGame(state how) {
  // Several causes can call this, and only the first may settle, save and start the fades.
  if (ended()) return;
  playState = how;
  endSwipe();
  book([this] {
    // Before saving, as the bags may still bring points.
    settleBags();
    saveData();
  });
  APP->AT("sleepmgresults",
          {{"duration", (APP->gtime - playBegan.value_or(APP->gtime)) / 1000}, {"points", restPoints}});
  APP->audio->stop(dreamChannel);
  quitButton->setEnabled(false);

  const double dissolve = SM.SLEEPMG_DISSOLVE_TIME;
  move(*actor->ui, {.alpha = 1, .time = dissolve});
  for (node* layer : std::initializer_list<node*>{smgbgui.get(), smgui.get(), quitButton.get()}) {
    // The quit button may still be fading in, and that move would work against this one.
    moves().cancel(*layer);
    move(*layer, {.alpha = 0, .time = dissolve});
  }
  if (how == STATE_BOMBED) return dropBomb();
  if (how == STATE_RESTED) APP->audio->play("minigame_win");
  after(dissolve, [this] { toBedroom(); });
}

/// The dream dissolves into the dark, through which the bomb falls.
void svSleepMinigame::dropBomb() {
  // A quarter of the points: 100 cost 25.
  penalty = restPoints / 4;
  APP->audio->play("bomb_music", {.channel = bombChannel});
  smgbotui->add<rectangle>({.width = beyondAnyWindow, .height = beyondAnyWindow, .look = {color{.05f, .04f, .14f}}});
  // Brings the scenery into the room's own ui, above the dark rectangle and below the bindles, so
  // that its fading uncovers the dark.
  ui->insert(smgbgui, ui->indexOf(*smgui));

  // With a dissolve of 1000 ms, the bomb starts at 2500 and bangs at 4000, and the dark fades from
  // 5500 to 6500.
  const double dissolve = SM.SLEEPMG_DISSOLVE_TIME, falls = dissolve + bombPause, bangs = falls + bombFall;
  after(falls, [this] {
    const auto bomb = dreambindle::addBomb(*smgbotui, {.x = AS::w50 + 25, .y = AS::screen().top - 200, .scale = 1.2});
    move(*bomb, {.y = AS::screen().bottom + 200, .time = bombFall});
    APP->audio->play("mg_eb_fall");
  });
  after(bangs, [this] {
    explode();
    APP->audio->play("bomb_explode");
    device::vibrate();
  });
  move(*smgbotui, {.alpha = 0, .time = dissolve, .delay = bangs + bombSmoke, .onComplete = [this] { toBedroom(); }});
}

void svSleepMinigame::explode() {
  const auto fileOf = [](int n) { return fmt::format("art/minigames/sleepmg/explosion_{:02}.png", n); };
  const auto cloud = smgbotui->add<image>({.file = fileOf(1), .at = {.x = AS::w50, .y = AS::height - 260}});
  // The first picture is there already, so 11 of the 12 calls show pictures 2 to 12, and the last,
  // after 600 ms, starts the fade.
  every(
      50,
      [this, cloud, fileOf, picture = 1]() mutable {
        if (++picture <= explosionPictures) return cloud->show(fileOf(picture));
        move(*cloud, {.alpha = 0, .time = 100});
      },
      explosionPictures);
}

/// Not by the event, which a room that is closing no longer hears.
void svSleepMinigame::settleBags() {
  for (auto& b : bindle)
    if (const auto burst = b->settle()) pointAdder(*burst);
}

// Sets the penalty to 0 as it is read, so a second caller takes nothing.
double svSleepMinigame::takePenalty() { return std::exchange(penalty, 0); }

/// It may have died while the game was suspended.
void svSleepMinigame::wakeEgg() {
  if (egg->status == eggstate::sleeping) egg->idle();
}

void svSleepMinigame::toBedroom() {
  const bool bombed = playState == STATE_BOMBED;
  book([&] {
    // After quitting or a time-out the egg sleeps on.
    if (bombed || playState == STATE_RESTED) wakeEgg();
    host.gotoRoom("bedroom", {.immediate = true, .mood = bombed ? "surprised" : "default", .energy = -takePenalty()});
  });
  fadeInAround(host);
}

/// Bags that were cut off count though they never land; nor does a closed window stop a bomb.
void svSleepMinigame::cutOff() {
  // With neither points waiting nor a penalty due, there is nothing to book.
  if (pointsToBeAdded.empty() && penalty == 0) return;
  book([this] {
    settleBags();
    // A penalty still left here means that the bomb was cut but toBedroom hasn't run, so the loss
    // of energy and the waking are made up for now.
    if (penalty == 0) return;
    egg->applyItem({.energy = -takePenalty()});
    wakeEgg();
  });
}
