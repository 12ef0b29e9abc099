/*
 * Runs the care screen from its building to its end. The constructor lays out the layers, the
 * creature, the meters, the drawer and the menu, and begin opens the first room shortly after the
 * start. Events heard in hearNews drive status changes, the egg's lock and the icons, while update
 * runs the parts once a frame and then the idle timer. Drawer, menu, activity and room may be
 * absent, so what a step does often depends on which of them exist. onDestroy ends the activities
 * before it closes the room.
 */
#include "care/vgame.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "care/display/devpanel.h"
#include "care/display/eggbanner.h"
#include "care/display/perfecthealthoffer.h"
#include "care/meters/meterbase.h"
#include "care/meters/meterhatch.h"
#include "care/nav/supernav.h"
#include "care/payouts.h"
#include "care/refusals.h"
#include "community/visits/buttonticklegift.h"
#include "community/visits/visitorscontrols.h"
#include "data/events/egg.h"
#include "data/events/records.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "egg/behaviors.h"
#include "egg/statengine.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/log.h"
#include "items/coindisplay.h"
#include "items/dbmanager.h"
#include "items/inventory.h"
#include "stage/shape.h"
#include "stage/stage.h"
#include "ui/dialog.h"
#include "ui/radialmenu.h"

namespace {

const viewEntry vGameEntry("vGame", makeView<vGame>);

const std::vector<std::string> newItems{"oneggshirtblack", "oneggshirtpurple", "oneggshirtpink",   "oneggshirtyellow",
                                        "oneggshirtwhite", "oneggdresspurple", "oneggdressyellow", "oneggdresspink",
                                        "htegghatblack",   "htegghatpurple",   "htegghatwhite"};

constexpr int quietFrames = 5;  // while the screen opens, the meters jump to what an absence has left

std::shared_ptr<node> addTouchSheet(group& into) {
  constexpr double beyondAnyWindow = 8000;
  return into.add<touchArea>({.width = beyondAnyWindow, .height = beyondAnyWindow, .at = {.x = AS::w50, .y = AS::h50}});
}

}  // namespace

vGame::vGame(const viewArgs& a)
    : qvViewBase(a), egg(APP->session.egg), house(APP->session.house), saveData("tkGame", 10, newItems) {
  bui = ui->add<group>({});
  touchbg = addTouchSheet(*bui);
  gamelayer = make<qv2DLayer>({.at = {.parent = ui}, .timek = 2.5, .order = flatParticlesInFront});
  for (auto* layer : {&dbui, &mui, &camui, &giftui, &fgui}) *layer = ui->add<group>({});

  actor = getActor(egg);
  actor->x = oax, actor->y = oay;
  actor->update();
  if (egg->status == eggstate::sleeping) actor->setMood("sleep");
  gamelayer->add(actor);
  pay = make<payouts>({.egg = egg, .house = house, .from = actor, .layer = gamelayer});
  APP->audio->loadStream("rockabye");

  showMeters();
  ticklemg = makeActivityNamed("mgTickle2", {*this});
  pokemg = makeActivityNamed("mgPoke", {*this});
  // Touching stays off until begin, which switches it on unless the tutorial leads.
  enableTouching(false);
  banner = makeFrom<eggBanner>(*this);
  perfectHealth = makeFrom<perfectHealthOffer>(*this);
  createSuperNav();
  if (APP->env > Application::ENV_BETA) developer = makeFrom<devPanel>(*this);
  APP->coind->enableHouse(house).showHouse({}, true).setBankHide(true);
  createInvPanel();
  addButtons();
  if (APP->session.visiting) ui->add<visitorsControls>({.guestList = true, .besideEgg = true});
  hearNews();

  inactiveTimer = APP->gtime;
  activityScrim = addTouchSheet(*ui);
  activityScrim->onTouch([this](touch&) {
    resetIdle();
    // Only notes the touch; false lets it go on to what lies beneath.
    return false;
  });
}

void vGame::hearNews() {
  hear<evtItemUsed>([](auto& e) {
    if (!e.item.id.empty()) ++APP->session.user->itemsUsed[e.item.id];
  });
  hear<dialogClosing>([this](auto& e) {
    if (sv && inMinigame()) sv->notifyDialogClosing(*e.dialog);
  });
  hear<windowResized>([this] { fitPictures(); });

  // A minigame has the screen to itself, for as long as the egg lives.
  hear<eggStatus>([this](auto& e) {
    if ((inv || e.status == eggstate::dead) && e.egg == egg && !APP->session.visiting) statusChanged(e);
  });
  hear<evtEggAttributeChange>([this](auto& e) {
    if (!inv) return;
    // During the first five frames a change posts evtEggAttribute and sends up no icons.
    if (frames < quietFrames) return post(evtEggAttribute{});
    if (!APP->session.visiting) pay->emitIcons(e);
  });
  hear<emit>([this](auto& e) {
    if (inv) gamelayer->emit(e);
  });
}

void vGame::onStart() {
  APP->AT("viewgame");
  setBG();
  setFG();
  after(10, [this] { begin(); });
  startDone();
}

void vGame::begin() {
  egg->checkTimeline();
  egg->watch();
  if (inFirstPlay()) {
    APP->tutorial->lead(*this);
  } else {
    enableTouching(true);
    banner->fadeTicklePrompt();
  }
  gotoRoom(firstRoom(), {.immediate = true});
}

void vGame::onStop() {
  egg->unwatch();
  stopDone();
}

void vGame::onDestroy() {
  // Silent, so that the room does not start its own activity again while the screen is being taken
  // down.
  clearMG(true);
  for (auto& activity : {ticklemg, pokemg})
    if (activity) activity->destroy();
  closeRoom();
  pay->destroy();
  if (developer) developer->destroy();
  if (shutter) shutter->destroy();
  APP->items->unload();
  APP->session.disabledEgg = false;
  qvViewBase::onDestroy();
}

void vGame::leave() {
  APP->showLoad([] {
    APP->session.leaveCareRoom();
    APP->gotoView("vHouse");
  });
}

/// An egg never hatches by itself: when its countdown is over, the hatch button leads to the hatching view, which tells
/// the stat engine. An egg that is declared hatchable goes to the same ceremony without the view.
void vGame::statusChanged(eggStatus& e) {
  const bool over = e.status == eggstate::dead || e.status == eggstate::hatchable;
  // over also goes to updateEggLock as silent, so these two statuses bring no lock message.
  if (over) clearMG();
  if (e.status == eggstate::dead) {
    if (inMinigame()) APP->session.leaveCareRoom();  // a revived egg wakes in the nursery
    // Delayed, so that the reward and the lock below are dealt with before the view changes.
    after(1, [] { APP->gotoView("vResurrect"); });
  }
  if (e.status == eggstate::hatchable && APP->eggtimer->hatch) {
    actor->ui->visible = false;
    hideInv();
    APP->eggtimer->hatch(egg);
  }
  if (e.reward > 0) {
    // Set on the event, which is passed by reference, so that code handling it afterwards can tell
    // that the reward was paid.
    e.claimed = true;
    rewardCoin(e.reward);
  }
  // An event without a locked value leaves the lock alone.
  if (e.locked) updateEggLock(*e.locked, over);
}

void vGame::updateEggLock(bool locked, bool silent) {
  if (APP->session.intutorial) return;
  APP->session.disabledEgg = locked;
  if (locked) {
    hideInv();
    destroySuperNav();
  } else {
    showInv();
    createSuperNav();
    // Comes last, so that a room can alter the drawer and menu just restored.
    if (sv) sv->unlocked();
  }
  if (!silent) tellLock(*egg, locked);
}

void vGame::rewardCoin(int amount, bool fromMinigame) { pay->rewardCoin(amount, fromMinigame); }

void vGame::payAhead(int earned) { pay->payAhead(earned); }

void vGame::settleParticles() { pay->settle(); }

void vGame::hideCoin(const std::function<void()>& then) {
  if (then) then();
}

bool vGame::minigameAvailable() {
  const auto complaints = complaintsOf(*egg);
  if (!complaints.empty()) tellComplaints(complaints);
  return complaints.empty();
}

std::optional<std::string> vGame::handleABK() {
  // In a minigame the room gets the key. Elsewhere it toggles the menu: an open one is hidden,
  // otherwise the drawer is closed and the menu shown, but not while the drawer is opening.
  if (inMinigame()) {
    if (sv) sv->handleABK();
  } else if (nav && nav->enabled()) {
    if (nav->isOpen()) {
      nav->hide();
    } else if (inv->state != statechange::opening) {
      inv->close();
      nav->show();
    }
  }
  return "";
}

void vGame::update() {
  // Any of them may end the others, or the screen.
  const auto run = [](std::shared_ptr<qvSpriteBase> part) {
    // part is a copy of the pointer, so an object that is dropped during its own update lives
    // until the call returns.
    if (part && !part->destroyed()) part->update();
  };
  run(developer);
  run(mg);
  run(ticklemg);
  run(pokemg);
  run(gamelayer);
  if (inv) inv->ui->toFront();
  run(inv);
  run(banner);
  // Later toFront calls win: menu over drawer, and the activity scrim over both.
  if (nav) nav->ui->toFront();
  run(nav);
  if (nav) run(nav->hmeter);
  // Loops over a copy, because an update that changed meters would invalidate the iterators.
  for (auto& meter : std::vector(meters)) run(meter);
  run(sv);
  run(gift);
  // One of the parts may have ended the screen; the rest must not run then.
  if (destroyed()) return;
  ++frames;
  run(perfectHealth);
  passTime();
  // Nodes added since the last frame could lie above the scrim and keep touches from it.
  activityScrim->toFront();
}

void vGame::resetIdle() {
  inactiveTimer = APP->gtime;
  post(evtActivityReset{});
}

void vGame::passTime() {
  // Fires once: the time is cleared before the creature turns.
  if (egglooktime && APP->gtime > *egglooktime) {
    egglooktime.reset();
    actor->poseInv();
  }
  if (APP->gtime <= inactiveTimer + B.IDLE_BEHAVIOR_TIME) return;
  // Set before the checks, so that a busy creature or an excluded room also waits the full
  // IDLE_BEHAVIOR_TIME again.
  inactiveTimer = APP->gtime;
  if (!inv || actor->busy || curroom == "bedroom" || curroom == "wardrobe")
    return Log::debug("Did not do the idle behavior, activity timer has been reset");
  showBehavior(*actor, whileHere([this] { inactiveTimer = APP->gtime; }));
}
