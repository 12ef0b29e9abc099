/*
 * Clears the care screen for a game and gives it back afterwards. The constructor stops tickling
 * and poking and hides what would be in the way; `onDestroy` reverses this after a last `cutOff`.
 * In between, `then` keeps one pending step, and `playsAgain` either lets the game restart or
 * leaves for the nursery.
 */
#include "minigames/minigameroom.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "items/coindisplay.h"
#include "ui/button.h"
#include "ui/popup.h"

minigameRoom::minigameRoom(vGame& h, const opening& how)
    : roomBase(h), tickleWasEnabled(h.ticklemg && h.ticklemg->enabled()) {
  APP->coind->mgeventsonly = true;
  APP->coind->hide();
  for (auto& activity : {host.ticklemg, host.pokemg}) {  // the next care room switches poking on again
    if (!activity) continue;
    activity->stop();
    activity->enable(false);
  }
  if (!how.background.empty()) host.setBG(how.background);
  host.hideMeters();
  host.hideCamera();
  host.mui->visible = false;
  hear<applicationSuspend>([this] { cutOff(); });
  APP->AT(how.analytics);
}

void minigameRoom::onDestroy() {
  // App and host may be going down as well, so each half runs only while its object still stands.
  if (APP && !APP->destroyed()) {
    // It is virtual, so it has to be called here: from the base's destructor the override could no
    // longer be reached.
    cutOff();
    for (auto& own : ownDialogs)
      if (const auto dialog = own.lock()) dialog->close();
    holdDialogs(false);
    APP->coind->mgeventsonly = false;
  }
  if (!host.destroyed()) {
    host.mui->visible = true;
    host.showMeters();
    host.showCamera();
    // This can only be true if `ticklemg` was there at the start.
    if (tickleWasEnabled) host.ticklemg->enable();
  }
  roomBase::onDestroy();
}

void minigameRoom::applyEnergyCost(double cost) {
  // With 10 left and a cost of 15 the egg ends at 0, not at -5.
  egg->setRaw(eggstat::energy, std::max(0., egg->at(eggstat::energy).value - cost));
  saveSoon();
}

void minigameRoom::holdDialogs(bool held) {
  // Only a change gets through, so repeated calls with the same value do nothing.
  if (std::exchange(holdsDialogs, held) == held) return;
  APP->dialogs->enableDialogs(!held);
  enablePopups(!held);
}

std::shared_ptr<button> minigameRoom::addQuitButton(std::function<void()> quit) {
  const auto made =
      ui->add<button>({.defaultFile = "art/menus/btn_quit.png", .onRelease = std::move(quit), .at = {.id = "quit"}});
  coinDisplay::keepClear(*made, false);
  return made;
}

void minigameRoom::showFace(const std::string& mood) {
  actor->busy = true;
  actor->setMood(mood);
}

void minigameRoom::then(double ms, std::function<void()> step) {
  timedEvent.cancel();
  timedEvent = after(ms, std::move(step));
}

bool minigameRoom::playsAgain(const std::string& key) {
  if (key == "playagain" && host.minigameAvailable()) return true;
  leave();
  return false;
}

void minigameRoom::leave() {
  if (host.screenCapButton) host.screenCapButton->setEnabled(false);
  host.gotoRoom("nursery");
}

std::shared_ptr<roomBase> roomOnScreen() {
  // The cast gives null when the current view is not a `vGame`.
  const auto view = APP ? std::dynamic_pointer_cast<vGame>(APP->currentView) : nullptr;
  return view ? view->sv : nullptr;
}
