#include "care/activities/mgsleep.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "care/activities/dreamcloud.h"
#include "care/activities/sleepclock.h"
#include "care/nav/supernav.h"
#include "care/vgame.h"
#include "data/events/records.h"
#include "data/modelegg.h"
#include "egg/accel.h"
#include "egg/sleepz.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/log.h"
#include "framework/qvmath.h"
#include "stage/clock.h"
#include "stage/device.h"
#include "stage/stage.h"
#include "ui/button.h"

namespace {

const activityEntry mgSleepEntry("mgSleep", makeActivity<mgSleep>);

constexpr int lullaby = 4;  // its channel
constexpr int shakesToDizzy = 6;
constexpr double dragFrom = 25;
constexpr double fullLean = 80;  // points from the upright place

int sideOf(double angle) { return (angle > B.sleepRockRotation) - (angle < -B.sleepRockRotation); }

}  // namespace

mgSleep::mgSleep(const activityArgs& a)
    : microBase(a), before(actor->rsp), tilt(make<accel>()), side(sideOf(actor->eui->rotation)) {
  actor->rsp.d = .7, actor->rsp.k = .8;
  actor->ui->onTouch(lasting(), [this](touch& t) { return feel(t); });
  hear<accelerometer>([this](auto& e) { read(e); });
  hear<eggStatus>([this](auto& e) { statusChanged(e); });
  hear<applicationSuspend>([] { APP->audio->stop(lullaby); });
  hear<applicationResume>([this] {
    after(1, [this] {
      if (clock) clock->setTime(getSleepTime());
    });
  });
  if (device::about().simulator) {
    const double inset = B.edgeBuffer + 35;
    ui->add<button>({.defaultFile = "art/menus/bbank.png",
                     .onRelease = [this] { sleep(); },
                     .at = {.x = AS::screen().left + inset, .y = AS::screen().top + inset, .scale = .75}});
  }
  if (sleeping()) sleep();
}

void mgSleep::onDestroy() {
  APP->audio->stop(lullaby);
  host.showInv();
  tilt->stopAccel();
  if (actor->shiny) {
    stage::tilt::setFrequency(50);  // its gloss still follows the device
    Log::debug("Did not restore accelerometer interval!");
  }
  actor->rsp.d = before.d, actor->rsp.k = before.k;
  actor->rsp.goTo(0);
  if (rocks > 0) faceBack(*actor);
  microBase::onDestroy();
}

std::vector<std::shared_ptr<node>> mgSleep::notInPhoto() {
  if (!dream) return {};
  return {dream};
}

bool mgSleep::sleeping() const { return egg->status == eggstate::sleeping; }

// What moves it

bool mgSleep::heedsTilts() const { return !APP->session.disabledEgg && !APP->gpause && !settling.running(); }

void mgSleep::ignoreTilts(double ms) {
  settling.cancel();
  settling = after(ms, [] {});
}

void mgSleep::read(const accelerometer& reading) {
  if (heedsTilts()) host.resetIdle();
  if (reading.isShake && sleeping()) shake();
}

bool mgSleep::feel(const touch& t) {
  if (t.phase == touch::began && actor->isOver(t.at())) hand = grip{.upright = t.at().x, .wakes = sleeping()};
  if (t.phase == touch::ended || t.phase == touch::cancelled) hand.reset();
  if (!hand || t.phase != touch::moved || !(t.mine() || (t.way().length() > dragFrom && t.take()))) return t.mine();
  if (host.nav) host.nav->clear();
  hand->upright = std::clamp(hand->upright, t.at().x - fullLean, t.at().x + fullLean);
  hand->angle = (t.at().x - hand->upright) / fullLean * tilt->maxr;
  const int pulled = sideOf(hand->angle);
  if (hand->wakes && sleeping() && pulled != 0 && std::exchange(hand->side, pulled) == -pulled) shake();
  return true;
}

/// Those that come while it is waking up still count towards dizziness.
void mgSleep::shake() {
  if ((!heedsTilts() && !waking.running()) || (dream && dream->zooming())) return;
  actor->impulse((stage::random().chance(.5) ? 1 : -1) * B.sleepShakeAwakeImpulse);
  wakeup(1000, ++shakes >= shakesToDizzy);
}

void mgSleep::statusChanged(const eggStatus& e) {
  if (e.egg != egg || !looksAsleep) return;
  if (e.status == eggstate::idle) after(100, [this] { wakeup(); });
  if (!e.locked || !sleeping()) return;
  hideClock();
  if (const auto old = std::exchange(dream, nullptr)) old->destroy();
  sleep();
}

// Rocking

void mgSleep::update() {
  if (clock) clock->update();
  if (ztimer.due()) {
    riseZ(*ui, *actor);
    ztimer.in(B.sleepZRate);
  }
  if (hand && !fingers::down(0)) hand.reset();
  if (sleeping()) return actor->rsp.goTo(hand && hand->wakes && heedsTilts() ? hand->angle / 3 : 0);
  const int now = sideOf(actor->eui->rotation);
  if (now != 0 && now != side && heedsTilts()) {
    side = now;
    rock();
  } else if (timeout.due()) {
    Log::info("sleep timeout: waking up");
    wakeup();
  }
  actor->rsp.goTo(!heedsTilts() ? 0 : hand ? hand->angle : tilt->ax);
}

void mgSleep::rock() {
  if (rocks++ == 0)
    drocks = std::max(B.sleepMinRocks, static_cast<int>(roundUp(egg->stat(eggstat::energy) / B.sleepEnergyRock)));
  actor->busy = true;
  if (APP->audio->isChannelPlaying(lullaby))
    APP->audio->fade(lullaby, 500, std::max(0., 1 - rocks / (drocks - 1.)));
  else
    APP->audio->play("rockabye", {.channel = lullaby, .loops = -1, .fadein = 2000});
  timeout.in(B.sleepTimeout);
  riseZ(*ui, *actor);
  if (rocks == drocks) return sleep();
  if (rocks >= (drocks + 1) / 2) showFace(*actor, "sleepy");
}

// Sleeping and waking

void mgSleep::sleep() {
  looksAsleep = true;
  rocks = shakes = 0;
  timeout.clear();
  showFace(*actor, "sleep");
  egg->sleep();
  ignoreTilts(B.sleepAccDelay);
  ztimer.in(0);
  APP->audio->fadeOut(lullaby, 5000);
  host.hideInv();
  if (host.nav) {
    host.nav->clear();
    if (APP->session.intutorial)
      host.nav->disable();
    else
      host.nav->enable(std::vector<std::string>{});
  }
  offerDream();
  showClock();
}

void mgSleep::wakeup(double delay, bool dizzy) {
  const std::string lesson = APP->tutorial ? APP->tutorial->step() : "";
  if (lesson == "sleepStart" || lesson == "sleepContinue") return;
  looksAsleep = false;
  rocks = 0;
  ztimer.clear();
  APP->audio->fadeOut(lullaby, 2000);
  ignoreTilts(delay + B.sleepAccDelay);
  // Whoever has seen it open its eyes finds it awake, also after leaving the room at once.
  if (sleeping() && !waking.running())
    waking = egg->after(delay, [it = egg.get()] {
      if (it->status == eggstate::sleeping) it->idle();
    });
  if (dizzy) showFace(*actor, "dizzy");
  faceBack(*actor, dizzy ? 2000 : 0);
  if (const auto old = std::exchange(dream, nullptr)) old->vanish();
  hideClock();
  if (!APP->session.intutorial) host.showInv();
  const auto nav = host.nav;
  if (!nav) return;
  nav->clear();
  nav->disable();
  host.maxNav();
  if (!APP->session.intutorial) nav->after(800, [it = nav.get()] { it->qvSpriteBase::enable(); });
}

double mgSleep::getSleepTime() const {
  const double missing = egg->distToSweet(eggstat::energy);
  if (missing <= 0) return 1;
  return roundUp(missing / (egg->bodydata().sleepEnergyGain.value_or(B.sleepEnergyGain) / B.sleepEnergyTick));
}

void mgSleep::showClock() {
  if (clock || egg->isLocked()) return;
  clock = make<sleepClock>({.time = getSleepTime(),
                            .fn = [this] { hideClock(); },
                            .at = {.parent = ui, .x = AS::w50, .y = AS::height - 66, .scale = .8, .id = "clock"}});
}

void mgSleep::hideClock() {
  if (const auto old = std::exchange(clock, nullptr)) old->destroy();
}

void mgSleep::offerDream() {
  if (dream || APP->session.intutorial || APP->session.visiting || egg->isLocked()) return;
  const bool somebody = std::ranges::any_of(egg->person, [](auto& trait) { return trait.second > 0; });
  if (!somebody || egg->distToSweet(eggstat::energy) <= B.SLEEPMG_FULL_REST_OFFSET_START) return;
  dream = ui->add<dreamCloud>(
      {.personality = egg->getPersonality(), .onInside = [this] { host.gotoRoom("sleepmg", {.immediate = true}); }});
}

void mgSleep::hitText(const std::string& text) {
  const auto line = ui->add<group>({.at = {.x = AS::w50, .y = AS::h85 + 10}});
  for (auto& [shift, ink] : {std::pair{2., color{0, 0, 0}}, {0., color{1, 1, 1}}})
    line->add<label>(
        {.text = text, .font = face::AndesExtraBold, .size = 36, .ink = ink, .at = {.x = shift, .y = shift}});
  move(*line, {.alpha = 0, .time = 800, .delay = 1000, .onComplete = [it = line.get()] { it->destroy(); }});
}
