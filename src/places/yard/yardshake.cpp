#include "places/yard/yardshake.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/store.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/modelhouse.h"
#include "egg/accel.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "places/yard/yards.h"
#include "stage/device.h"
#include "stage/stage.h"
#include "ui/popups.h"

static constexpr int shakeChannel = 6;

/// The player knows that the yard can be shaken.
static void noteShaken() {
  if (getLSItem("shookYard", 1) == 1) book([] { setLSItem("shookYard", 0); });
}

yardShake::yardShake(const Args& a) : args(a), tilt(make<accel>()) {
  hear<accelerometer>([this](auto& e) {
    if (e.isShake && !APP->gpause && (shaking() || args.mayStart())) shaken();
  });
  eachFrame([this] { step(); });
}

void yardShake::onDestroy() {
  closeHint();
  tilt->stopAccel();
}

void yardShake::shaken() {
  noteShaken();
  closeHint();
  if (!episode) {
    episode = times{APP->gtime, APP->gtime};
    args.scene->hideGifts(true);
    APP->audio->play("backyard_shake", {.channel = shakeChannel, .loops = -1, .fadein = 300, .rewind = false});
  }
  episode->last = APP->gtime;
}

void yardShake::step() {
  if (!episode) return;
  if (APP->gtime - episode->start <= B.DEVICE_VIBRATE_TIME_MAX) device::vibrate();
  if (APP->gtime - episode->last > B.CRITTER_BOUNCE_TIME) {
    episode.reset();
    args.scene->hideGifts(false);
    APP->audio->stop(shakeChannel);
  } else if (!args.scene->anyFlying()) {
    shuffle();
  }
}

void yardShake::shuffle() {
  yardScene& scene = *args.scene;
  scene.hideSpinner();
  shuffleYard(*args.house->getBackyard(scene.currentYard()));
  for (auto& c : scene.critters) {
    if (c->destroyed()) continue;
    const point home = scene.restOf(*c->data);
    c->fly(
        {.to = home, .time = B.CRITTER_BOUNCE_TIME, .ease = ease::outQuad, .onComplete = [&scene, home, it = c.get()] {
           scene.placeCritter(*it, home);
           scene.checkForRewards();
         }});
  }
}

void yardShake::hint(bool afterHatching) {
  if (APP->session.intutorial || getLSItem("shookYard", 1) != 1) return;
  if (afterHatching) book([] { setLSItem("seenShakeMessage", 0); });
  if (getLSItem("seenShakeMessage", 1) != 0) return;
  shakePopup = openPopup(popups::SmallNext, {.title = L("SHAKE_CRITTER_TITLE"),
                                             .body = L("SHAKE_CRITTER_BODY"),
                                             .next = noteShaken,
                                             .stands = popups::atUpperEdge,
                                             .nobg = true});
}

void yardShake::closeHint() {
  if (const auto open = std::exchange(shakePopup, {}).lock(); open && !open->destroyed()) open->close(true);
}
