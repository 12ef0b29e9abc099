// The second half of the care lesson: from room to room, the bath, the book, sleep and the hatching.
#include "app/app.h"
#include "app/tuning.h"
#include "care/activities/mgsleep.h"
#include "care/activities/sleepclock.h"
#include "care/meters/meterhatch.h"
#include "care/nav/supernav.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "egg/tumbkinactor.h"
#include "stage/image.h"
#include "tutorial/lessons/progress.h"
#include "tutorial/lessons/tgame.h"
#include "ui/button.h"

namespace {
constexpr double tallPopup = 550;
}

// Doors

/// A small copy of the menu opens in the popup, in place of its icon.
void tGame::explainDoor(const std::string& token, const std::string& picture, std::optional<double> height,
                        std::function<void()> then) {
  const std::string icon = "art/menus/btn_SuperNav_" + picture + ".png";
  // The door's name is copied into the callback, so the small menu does not depend on the step
  // `at` points to when the popup opens.
  const auto demonstrate = [door = at->door](popup& p) {
    const auto [place, size] = replaceIcon(p);
    place->touchable = false;
    place->x = place->x - 10, place->y = place->y + size.y / 4;
    p.piece("body")->x = p.piece("body")->x - 25;
    const auto menu = make<superNav>({.fixed = true, .at = {.parent = place, .scale = .43}});
    menu->enable(std::vector<std::string>{"roomsmenu", door});
    // The raw pointer keeps the menu's own delayed callback from owning the menu.
    menu->after(500, [it = menu.get()] { it->show(point{}); });
  };
  openLargePopup(
      {.says = about(token), .icon = icon, .height = height, .onRelease = std::move(then), .onOpened = demonstrate});
}

// Waits until the current room is the one behind the step's door. The mark is saved before the
// loading test, so a restart during loading goes on with the next step. While the room still loads
// the step stays the same, and the next call comes through here again.
void tGame::watchDoor() {
  if (host.curroom != at->door) return;
  removeQMark();
  progress::save("gametut", at->next);
  if (!APP->loading()) run(at->next);
}

void tGame::navStart() {
  progress::save("gametut", "navStart");
  explainDoor("tutGameNavStart", "bathroom");
}

// The bath

void tGame::bathStart() {
  // Sponge and clearing belong to the entry alone. The question mark runs the current step again,
  // which by then is bathContinue, and so neither hands out another sponge nor clears the four
  // zones.
  give(B.tutSpongeId, 1);
  for (int zone = 1; zone <= 4; ++zone) host.actor->removeDirt(zone);
  run("bathContinue");
}

/// The marks are drawn when the stat engine has settled the change.
void tGame::bathContinue() {
  setBelowBase(eggstat::clean, B.tutCleanSubtract);
  // The timer is kept in a member because watchBath asks whether it still runs. Without that, the
  // zones just cleared by bathStart would pass for a finished bath before the new marks are drawn.
  updatingDirts = after(100, [this] { host.actor->updateDirts(true); });
  openLargePopup(
      {.says = about("tutGameBathStart"), .icon = "art/tut/usesponge.png", .onRelease = [this] { pointAtDrawer(); }});
}

// A sponge that is gone is replaced, so the player cannot get stuck. One zone with a mark of the
// kind "dirt" is enough to hold the step; marks of another kind do not count.
void tGame::watchBath() {
  if (!host.house->hasItem(B.tutSpongeId)) give(B.tutSpongeId, 1);
  for (int zone = 1; zone <= 4; ++zone)
    if (const auto mark = host.actor->getDirt(zone); mark && mark->kind == "dirt") return;
  if (!updatingDirts.running()) run("bathEnd");
}

void tGame::bathEnd() {
  setBelowBase(eggstat::clean, 0);
  // The mark moves on when the popup is released. A restart while it is still up finds the mark
  // that stood before.
  explainDoor("tutGameBathEnd", "playroom", {}, [] { progress::save("gametut", "readStart"); });
}

// The book

void tGame::readStart() {
  give(B.tutBookId, 1);
  openLargePopup({.says = about("tutGameReadStart"),
                  .icon = "art/tut/bkHowToPlayTumbkin.png",
                  .height = tallPopup,
                  .onRelease = [this] { pointAtDrawer(); }});
}

// Replaces a lost book but does not move the lesson on; bookWasRead does that.
void tGame::watchBook() {
  if (!host.house->hasItem(B.tutBookId)) give(B.tutBookId, 1);
}

// The mark is saved before the pause of a second, so a restart within it does not ask for the book
// again. Such a restart enters readEnd directly, which is why readEnd lowers the energy once more.
void tGame::bookWasRead() {
  removeQMark();
  setBelowBase(eggstat::energy, B.tutSleepSubtract);
  progress::save("gametut", "readEnd");
  runAfter(1000, "readEnd");
}

void tGame::readEnd() {
  host.clearMG();
  setBelowBase(eggstat::energy, B.tutSleepSubtract);
  explainDoor("tutGameReadEnd", "bedroom", tallPopup);
}

// Sleep

bool tGame::sleeps() const { return egg->status == eggstate::sleeping; }

// Null when no activity runs and also when the running one is of another type, so callers have to
// test it.
std::shared_ptr<mgSleep> tGame::rocking() const { return std::dynamic_pointer_cast<mgSleep>(host.mg); }

/// A clock that was tapped away has nothing to wait for.
bool tGame::timeToWake() const {
  // The order of the tests guards the pointers: `s` is read when both the activity and its clock
  // exist. A clock standing exactly at the limit does not wake the egg yet.
  return !rocking() || !rocking()->clock || rocking()->clock->s < B.tutSleepWakeAtXSeconds;
}

// Entered at the beginning of the sleep lesson, and again from watchRocking and watchSleep when
// the egg is found awake too early.
void tGame::sleepStart() {
  book([this] {
    progress::save("gametut", "sleepStart");
    host.house->clearInv();
  });
  if (sleeps()) return run("sleepContinue");

  // One that has slept its fill while the player was away is tired again, and looks awake.
  setBelowBase(eggstat::energy, B.tutSleepSubtract);
  // A set `sleeptime` means the egg was seen asleep and has woken since. It must be emptied here:
  // watchRocking takes an awake egg with a `sleeptime` as a reason to run this step, and would do
  // so again on its next call.
  if (std::exchange(sleeptime, std::nullopt)) {
    host.clearMG();
    host.actor->setMood("default");
  }
  const auto icon = openLargePopup({.says = about("tutGameSleepStart"), .icon = "art/tut/minipod.png"})->piece("icon");
  // The icon rocks by one degree a frame. From 0 it reaches 11, turns, and goes down to -11 before
  // it turns again; the first step back gives 10, which no longer exceeds the limit, so it cannot
  // stick at the edge.
  icon->eachFrame([it = icon.get(), direction = 1.]() mutable {
    it->rotation += direction;
    if (std::abs(it->rotation) > 10) direction = -direction;
  });
}

void tGame::watchRocking() {
  if (!sleeps()) {
    if (sleeptime) run("sleepStart");
    return;
  }
  if (!sleeptime) sleeptime = APP->gtime;
  if (APP->gtime - *sleeptime > B.tutSleepWaitToWake) run("sleepContinue");
}

// After a restart with a sleeping egg the time is still unset, so it is noted here. watchSleep is
// called at once because the egg may be awake or due to wake already; it then runs another step,
// and the test of state() keeps this popup from opening over that one.
void tGame::sleepContinue() {
  if (!sleeptime) sleeptime = APP->gtime;
  watchSleep();
  if (state() == "sleepContinue") openLargePopup({.says = about("tutGameSleepContinue")});
}

// An egg awake at this point has missed its waking lesson and goes back to sleepStart. After
// sleepWake the same finding is the success that watchWaking waits for.
void tGame::watchSleep() {
  if (!sleeps()) return run("sleepStart");
  if (timeToWake()) run("sleepWake");
}

void tGame::sleepWake() {
  sleeptime.reset();
  openSmallPopup({.says = about("tutGameSleepWake"), .nobuttons = true});
}

void tGame::watchWaking() {
  if (!sleeps()) run("sleepEnd");
}

void tGame::sleepEnd() {
  clearDialog();
  progress::save("gametut", "hatchStart");
  addQMark();
  runAfter(1000, "hatchStart");
}

// The hatching

void tGame::hatchStart() {
  constexpr double countdown = 6;
  // Moves the egg's creation so that 6 are left on the clock: with a hatchtime of 100 it was
  // created 94 ago. hatchContinue sets it back by the full hatchtime, so that nothing is left.
  egg->created = wallTime() - egg->bodydata().hatchtime + countdown;
  const auto p =
      openLargePopup({.says = about("tutGameHatchStart"), .icon = "art/menus/meter/bghatch.png", .onRelease = [this] {
                        runAfter(30, "hatchContinue");
                      }});
  const auto [place, size] = replaceIcon(*p);
  place->touchable = false;
  const auto meter = make<meterHatch>({.at = {.parent = place}});
  // The meter is fitted to the icon's width and its egg keeps its own size: an icon 300 wide and a
  // background of 600 give a scale of .5, and the animation gets 2 to cancel it. Its `y` likewise
  // takes back the meter's shift.
  place->setScale(size.x / meter->bg->width());
  meter->y = meter->bg->height() / 2;
  meter->hatchEggAnimation->setScale(1 / place->xScale);
  meter->hatchEggAnimation->y = -meter->y;
  meter->setEgg(egg);
  meter->forceButton(false, whileHere([this] { run("endTutorial"); }));
  meter->update();
  meter->every(100, [it = meter.get()] { it->update(); });
}

/// A menu without a button that answers stays open.
void tGame::hatchContinue() {
  clearDialog();
  egg->created = wallTime() - egg->bodydata().hatchtime;
  // Without a menu there is no button to press, so the lesson goes straight on.
  if (!host.nav) return run("endTutorial");
  superNav& menu = *host.nav;
  menu.enable(std::vector<std::string>{"nursery"});
  menu.tutorialMode = false;
  menu.hmeter->setEgg(egg);
  menu.hmeter->forceButton(true, whileHere([this] { run("endTutorial"); }));
  menu.show();
  menu.disable();
}

void tGame::hatch() {
  clearDialog();
  if (host.nav) host.nav->ui->touchable = false;
  // The egg is put into the session before the next view is asked for.
  APP->session.egg = egg;
  APP->loadView("vHatchEgg", {.fromView = host.name});
}
