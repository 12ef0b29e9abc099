// What stands around the care screen's room: drawer, menu, meters and buttons; and the photo, which does without them.
#include "app/app.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "care/display/devpanel.h"
#include "care/display/eggbanner.h"
#include "care/meters/meterbar.h"
#include "care/meters/meterhatch.h"
#include "care/meters/meterhp.h"
#include "care/nav/supernav.h"
#include "care/payouts.h"
#include "care/vgame.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "framework/followwindow.h"
#include "items/buttoninstahatch.h"
#include "items/coindisplay.h"
#include "items/inventory.h"
#include "stage/image.h"
#include "ui/popup.h"
#include "ui/screencapture.h"
#include "ui/scrim.h"

// The drawer

void vGame::createInvPanel() {
  if (inv) return;
  inv = make<inventory>({.at = {.parent = ui, .visible = !APP->session.visiting && !APP->session.disabledEgg}});
  hear<statechange>(inv->ui->events(), [this](const statechange& e) {
    if (e.state == statechange::closing) {
      actor->poseNormal();
      egglooktime.reset();
    } else if (e.state == statechange::opening) {
      pay->allCounted();
    } else if (e.state == statechange::open) {
      egglooktime = APP->gtime + B.eggLookAroundTime;
      if (nav) nav->clear();
      clearSoon();
    }
  });
  hear<drag>(inv->ui->events(), [this](const drag& e) {
    const auto phase = !e.ended ? touch::moved : e.ev ? touch::ended : touch::cancelled;
    dragged({e.item, phase, e.ev ? e.ev->at() : point{}, e.started});
  });
  hear<dragCancelled>(inv->ui->events(), [this](const dragCancelled& e) { dragged({e.item, touch::cancelled}); });
}

void vGame::destroyInvPanel() {
  if (const auto old = std::exchange(inv, nullptr)) old->destroy();
  egglooktime.reset();
}

void vGame::showInv(bool noInfo) {
  if (!inv || APP->session.visiting) return;
  inv->show();
  inv->infodisabled = noInfo;
}

void vGame::hideInv() {
  if (inv) inv->hide();
}

// The menu

void vGame::createSuperNav() {
  if (nav || APP->session.visiting || egg->isLocked()) return;
  nav = make<superNav>(
      {.fn = [this](const std::string& id) { onNavClick(id); }, .touchbg = touchbg, .at = {.parent = ui}});
  const auto meter = make<meterHatch>({.ingame = true, .at = {.y = AS::h45 + 78, .loose = true}});
  meter->setEgg(egg);
  nav->addHatchMeter(meter);
  nav->addInstaHatchButton(
      make<ButtonInstaHatch>({.egg = egg, .at = {.y = AS::h45 - 72, .visible = false, .loose = true}}));
  nav->setOrigin();
  nav->ignoreTag(curroom);
}

void vGame::destroySuperNav() {
  if (const auto old = std::exchange(nav, nullptr)) old->retire();
}

void vGame::minNav() {
  if (nav) nav->min();
}

void vGame::maxNav() {
  if (nav) nav->max();
}

// Meters and buttons

void vGame::showMeters() {
  if (!meters.empty() || destroyed() || APP->session.visiting) return;
  const auto health = make<meterHP>({.at = {.parent = mui, .x = AS::width - 4, .y = AS::height - 4}});
  health->setEgg(egg);
  meters.push_back(health);
  // Clear of the creature, however far it is rocked.
  for (double left = AS::w80 + 56; eggstat stat : {eggstat::energy, eggstat::mood, eggstat::food}) {
    const auto bar = make<meterBar>({.type = nameOf(stat), .at = {.parent = mui, .y = AS::h85 - 26}});
    followWindow(*bar, [b = bar.get(), left](const box& window) { b->ui->x = b->x = left - window.left; });
    bar->setEgg(egg, stat);
    meters.push_back(bar);
    left += 50;
  }
}

void vGame::hideMeters() {
  for (auto& meter : std::exchange(meters, {})) meter->destroy();
}

void vGame::addButtons() {
  if (inFirstPlay()) return;
  const auto goHome = [this] {
    if (!getActivePopup()) leave();
  };
  btnBack = ui->add<button>({.defaultFile = "art/menus/btn_back_home.png", .onRelease = goHome, .at = {.id = "back"}});
  followWindow(*btnBack, [this, inset = point{}](const box& window) mutable {
    // A room may have moved it aside.
    btnBack->x += window.left - std::exchange(inset.x, window.left);
  });
  btnBack->x += btnBack->width() / 2 + B.edgeBuffer;
  btnBack->y = AS::height - btnBack->height() / 2 - B.edgeBuffer;
  if (APP->session.visiting) return;
  screenCapButton = camui->add<button>({.defaultFile = "art/menus/btn_camera.png",
                                        .onRelease = [this] { onNavClick("camera"); },
                                        .at = {.id = "camera"}});
  coinDisplay::keepClear(*screenCapButton, true);
}

void vGame::showCamera() {
  if (screenCapButton) screenCapButton->visible = true;
}

void vGame::hideCamera() {
  if (screenCapButton) screenCapButton->visible = false;
}

void vGame::enableButtons(bool on) {
  for (auto& b : {btnBack, screenCapButton, heartButton})
    if (b) b->setEnabled(on);
}

void vGame::hitCoin(int amount, point at, std::optional<color> ink) {
  const auto text = ui->add<label>({.text = std::to_string(amount),
                                    .font = face::AndesExtraBold,
                                    .size = 50,
                                    .ink = ink.value_or(amount < 0 ? color{.86f, .08f, .08f} : color{.08f, .86f, .08f}),
                                    .at = {.x = at.x, .y = at.y}});
  move(*text, {.y = at.y + 100, .alpha = 0, .time = 800, .onComplete = [text] { text->destroy(); }});
}

// The photo

/// The menu closes meanwhile. The blocker stands in front of everything, dialogs too.
void vGame::takePicture(const std::string& theme) {
  if (shutter) return;
  APP->AT("picturetaken");
  shutter = makeScrim(0, {});
  shutter->hitTestable = true;
  after(300, [this, theme] {
    std::exchange(shutter, nullptr)->destroy();
    capture(theme);
  });
}

void vGame::capture(const std::string& theme) {
  captureArgs photo{.theme = theme == "seasonal_camera" ? "seasonal" : "default",
                    .game = {.actor = actor->ui, .eui = actor->eui, .oax = oax, .oay = oay},
                    .hide = {screenCapButton, mui, camui, dbui, btnBack, banner->chart(), APP->coind->ui},
                    .showPrompt = !noPhotoPrompt};
  for (auto& picture : {bg, fg})
    if (picture) photo.game.rooms.push_back(picture);
  const auto hide = [&](const std::vector<std::shared_ptr<node>>& more) {
    photo.hide.insert(photo.hide.end(), more.begin(), more.end());
  };
  if (inv) inv->close();
  if (inv) hide({inv->ui});
  if (nav) hide({nav->ui});
  if (developer) hide({developer->ui});
  if (mg) hide(mg->notInPhoto());
  pay->settle();
  for (auto& coin : pay->coinsInFlight()) hide({coin->ui});
  if (const auto room = sv) {
    hide(room->notInPhoto());
    room->preScreenCapFunc();
    room->after(2250, [r = room.get()] { r->postScreenCapFunc(); });
  }
  captureScreen(photo);
}
