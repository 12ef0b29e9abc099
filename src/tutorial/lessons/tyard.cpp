/*
 * Leads through three states: endTutorial hides the host's buttons and waits for a reward to be
 * touched, complete books the completion, and a second later endTutorial2 opens the last popup,
 * whose release brings the buttons back. The session's `intutorial` is set at the start and
 * cleared after that second or when the lesson is destroyed.
 */
#include "tutorial/lessons/tyard.h"
#include "app/app.h"
#include "badges/achievementspanel.h"
#include "data/booking.h"
#include "data/events/places.h"
#include "data/events/tutorial.h"
#include "data/modelhouse.h"
#include "places/locationnav.h"
#include "places/yard/vbackyard.h"
#include "places/yard/yards.h"
#include "tutorial/lessons/progress.h"

tYard::tYard(vBackyard& h) : tBase(h), host(h) {
  qmarkInset = 90;  // for the side tabs, which come out with the last word
}

void tYard::onStart() {
  APP->session.intutorial = true;
  hear<newrewardtouched>([this] {
    // Touches in the later states are ignored, so a second reward does not complete the lesson
    // twice.
    if (state() == "endTutorial") complete();
  });
  endTutorial();
}

void tYard::onQMark() {
  if (state() == "endTutorial")
    endTutorial();
  else
    endTutorial2();
}

/// Also when the backyard is left before the last word.
void tYard::onDestroy() {
  if (APP) APP->session.intutorial = false;
  tBase::onDestroy();
}

/// The question mark would cover a badge of the open panel.
void tYard::watch() {
  ui->visible = !host.achievements || host.achievements->state() == achievementspanel::states::closed;
}

void tYard::endTutorial() {
  enter("endTutorial");
  host.hidebuttons();
  // Both marks are booked together: after a restart tNhood reads "getreward" and opens the way
  // through the gates.
  book([] {
    progress::save("gametut", "endTutorial");
    progress::save("tutHood1", "getreward");
  });
  const auto gives = [](auto& critter) { return waitingGift(*critter) != nullptr; };
  // With no gift waiting there would be nothing to touch and the lesson would hang, so it
  // completes at once.
  if (std::ranges::none_of(host.house->getBackyard(1)->critters, gives)) return complete();
  openLargePopup({.says = {"tutGameEndTutorial", "tutGameEndTutorialDesc"}, .icon = "art/critters/tutorial.png"});
}

void tYard::complete() {
  enter("complete");
  clearDialog();
  APP->session.productAlertDisplayed = true;
  book([] {
    progress::complete();
    post(evtTutorialComplete{});
  });
  afterwards(1000, [this] {
    endTutorial2();
    APP->session.intutorial = false;
  });
}

void tYard::endTutorial2() {
  enter("endTutorial2");
  const std::string toggle = "art/menus/btn_LocNav_backyard.png";
  const auto demonstrate = [toggle](popup& p) {
    const auto [at, size] = replaceIcon(p);
    const auto demo = at->add<group>({.at = {.scale = .8}});
    const auto menu = demo->add<radialmenu>({.menu = locationnav(), .locked = true});
    demo->add<image>({.file = toggle});
    // Places the small button 51 in from the icon's left and lower edges: an icon of 300 by 300
    // gives (-99, 99) from its middle.
    demo->x = -size.x / 2 + 51, demo->y = size.y / 2 - 51;
    demo->touchable = false;
    menu->after(500, [it = menu.get()] { it->open(); });
  };
  const auto setFree = [this] {
    host.showbuttons();
    saveSoon();
  };
  openLargePopup({.says = {"tutGameEndTutorial2", "tutGameEndTutorial2Desc"},
                  .icon = toggle,
                  .onRelease = setFree,
                  .onOpened = demonstrate});
}
