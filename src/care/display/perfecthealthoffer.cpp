/*
 * Watches the egg each frame and keeps at most one medicine button on the screen. The button's
 * enabled state steers the course: while enabled it pulses or is sent away, and once disabled it
 * is left alone until it is destroyed. Then the pointer is cleared and a new offer may come.
 */
#include "care/display/perfecthealthoffer.h"
#include "app/app.h"
#include "care/comfort.h"
#include "care/vgame.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "framework/followwindow.h"
#include "items/buttonperfecthealth.h"

perfectHealthOffer::perfectHealthOffer(vGame& h) : qvSpriteBase(place{.parent = h.mui}), host(h) {}

bool perfectHealthOffer::wanted() const {
  const modelEgg& egg = *host.egg;
  return !APP->session.visiting && !APP->session.disabledEgg && !egg.isDead() && egg.status != eggstate::sleeping &&
         APP->session.user->perfectEggMeds > 0 && inBadWay(egg);
}

void perfectHealthOffer::update() {
  if (offer && offer->destroyed()) offer.reset();
  if (!offer) {
    if (wanted()) show();
    return;
  }
  // A disabled button is already on its way out, or has been switched off elsewhere; neither may
  // be pulsed or hidden again.
  if (offer->isEnabled()) {
    if (wanted())
      pulse();
    else
      hide();
  }
}

void perfectHealthOffer::show() {
  offer = ui->add<ButtonPerfectHealth>({.defaultFile = "art/menus/btn_PerfectMedCount.png",
                                        .label = std::to_string(APP->session.user->perfectEggMeds),
                                        .egg = host.egg,
                                        .actor = host.actor,
                                        .gamelayer = host.gamelayer});
  // Placed by its own height, so it must exist first: at 80 high, y is 518 - 184 = 334.
  offer->y = 518 - 2.3 * offer->height();
  // Clear of the camera, which the open drawer's second coin counter pushes down.
  followWindow(*offer, [this](const box& window) { offer->x = 776 - window.left; });
  move(*offer, {.alpha = 0, .time = 100, .from = true});
  move(*offer, {.scale = .1, .time = 300, .from = true});
  pulseTime = APP->gtime;
}

void perfectHealthOffer::hide() {
  // Disabling comes first, so that update doesn't start another fade on every frame.
  offer->setEnabled(false);
  move(*offer, {.alpha = 0, .time = 300, .onComplete = [this] { offer->destroy(); }});
}

void perfectHealthOffer::pulse() {
  if (APP->gtime <= pulseTime + 1500 || offer->getState() != control::states::idle) return;
  move(*offer, {.scale = 1.2, .time = 500, .from = true});
  // The pulse's own half second is added, so pulses start a little over 2 seconds apart; the first
  // comes 1.5 seconds after the button appears.
  pulseTime = APP->gtime + 500;
}
