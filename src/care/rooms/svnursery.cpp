/*
 * Turns dragged food into feeding. The host's drag handler, or a copy made in onITouch, feeds
 * onSelectedMove, which sends moves to carry and every other phase to release. carry passes
 * positions to the ring and acts on completed circles: the second opens the mouth and starts
 * readytimer, and only while that is set does a drop over the mouth count as eaten. A drop on the
 * body is wasted, and other releases reset the count. update closes the mouth, clears the count
 * after dizziness and stops the sickness particles.
 */
#include "care/rooms/svnursery.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/events/care.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "items/dbmanager.h"
#include "items/inventory.h"
#include "items/itembase.h"
#include "ui/parts/parts.h"

namespace {

const roomEntry nurseryEntry("nursery", makeRoom<svNursery>);

constexpr int circlesToOpen = 2, circlesToDizzy = 4;
constexpr int squishes = 6;

std::string squish(long long n) { return "squish" + std::to_string(n); }

}  // namespace

svNursery::svNursery(vGame& h) : roomBase(h), ring({actor->x, actor->y - 250}) {
  host.setFG();
  host.setBG();
  host.setDragFn([this](const itemDrag& e) { onSelectedMove(e); });
  if (!APP->session.intutorial) {
    const std::vector<std::string> tabs{"food", "books", "medicine"};
    APP->items->load(tabs);
    if (APP->session.visiting) APP->items->load({"hygene", "clothes"});
    host.inv->setMenu(tabs);
  }
  for (int n = 1; n <= squishes; ++n) APP->audio->loadSound(squish(n));
  APP->AT("svplayroom");
  // Gives an inner edge of 190 - 130 = 60 and an outer edge of 320.
  ring.setCirclePath(190, 260);
  host.showMeters();
}

void svNursery::onDestroy() {
  // The emitter sits on the host's layer, which outlasts the room, so it has to be stopped here.
  if (sickness) sickness->stop();
  roomBase::onDestroy();
}

void svNursery::update() {
  roomBase::update();
  if (wasDizzy && !actor->isDizzy()) resetMotion();
  if (sickness && !actor->isPuking()) std::exchange(sickness, nullptr)->stop();
  if (!readytimer || APP->gtime <= *readytimer) return;
  readytimer.reset();
  if (!actor->canEat()) return;
  resetMotion(true);
  actor->setMood("default");
}

bool svNursery::onITouch(const invitem& tile, const touch& t) {
  if (t.phase != touch::began || carrying) return false;
  const auto copy = tile.clone(t.at());
  ui->insert(copy->ui);
  copy->ui->onTouch(lasting(), [this, copy, finger = t.id](touch& later) {
    if (later.id != finger) return false;
    copy->x = later.x, copy->y = later.y;
    copy->update();
    onSelectedMove({copy, later.phase, later.at()});
    if (later.phase != touch::moved) copy->destroy();
    return true;
  });
  setFocus(copy->ui, t.id);
  // Sent as a move, since onSelectedMove takes any other phase, even began, for a release.
  onSelectedMove({.item = copy, .phase = touch::moved, .at = t.at(), .started = true});
  return true;
}

void svNursery::onSelectedMove(const itemDrag& e) {
  if (e.phase != touch::moved) return release(e);
  if (!std::exchange(carrying, true)) showSwirl();
  if (e.started) actor->busy = true;
  carry(e);
}

void svNursery::carry(const itemDrag& e) {
  // A creature that can't eat is ignored, unless it is dizzy and at least one circle is counted:
  // then the fifth circle can still be reached.
  if (!actor->canEat() && (ring.circles() == 0 || !actor->isDizzy())) {
    wasDizzy = false;
    return;
  }
  if ((!readytimer && ring.circling()) || actor->isDizzy()) actor->eyeFollow(e.at);
  switch (ring.carry(e.at)) {
    case feedRing::outcome::off:
      // While the mouth is open the count survives, so the food may leave the ring on its way to
      // the mouth.
      if (!readytimer) resetMotion();
      return;
    case feedRing::outcome::turnedBack: return resetMotion();
    case feedRing::outcome::circle: return circled(*e.item->item);
    case feedRing::outcome::going: return;
  }
}

void svNursery::circled(const ItemBase& food) {
  // The first circle does nothing, the second opens the mouth, the third renews its time, the
  // fourth brings dizziness and the fifth sickness.
  if (ring.circles() < circlesToOpen) return;
  if (ring.circles() < circlesToDizzy) {
    actor->engine.clear();  // the faces of the last mouthful
    actor->eyeNoFollow();
    actor->setMood("eatWant");
    actor->busy = true;
    readytimer = APP->gtime + B.eatOpenMouthTime;
    return;
  }
  // With no readytimer, release no longer takes a drop over the mouth as eaten.
  readytimer.reset();
  if (ring.circles() == circlesToDizzy) {
    actor->goDizzy(B.eatDizzyDuration);
    wasDizzy = true;
    return;
  }
  resetMotion();
  actor->puke();
  emitterArgs bits = fromMouth("partfood");
  bits.rate = 50;
  bits.forMin = {-200, -100, 0}, bits.forMax = {200, 300, 0};
  bits.pargs.imgs = food.def->partimgs;
  sickness = host.gamelayer->emit(bits);
}

void svNursery::release(const itemDrag& e) {
  if (!std::exchange(carrying, false)) return;
  hideSwirl();
  actor->eyeNoFollow();
  if (actor->canEat()) actor->busy = false;
  const auto food = e.item->item;
  const bool dropped = e.phase == touch::ended && food->owns();
  // The mouth is tested first, so an open mouth wins where it and the shell overlap.
  if (dropped && readytimer && actor->isOverMouth(*e.item->ui))
    eat(food);
  else if (dropped && actor->isOver(*e.item->ui, *food->def) && !host.inv->isopen)
    waste(food, e.at);
  else
    resetMotion();
}

void svNursery::eat(const std::shared_ptr<ItemBase>& food) {
  book([&] {
    egg->applyItem(*food->def);
    food->decCount();
  });
  // Otherwise update could set the default mood in the middle of the happy ones.
  readytimer.reset();
  resetMotion(true);
  actor->busy = true;
  actor->setMood("eatHappy").setMood("happy", 2500).setMood("default", 500);
  emitterArgs crumbs = fromMouth("partspit");
  crumbs.rate = 200;
  crumbs.duration = 2500;
  crumbs.forMin = {-200, -300, 0}, crumbs.forMax = {200, -100, 0};
  if (!APP->session.intutorial) crumbs.pargs.imgs = food->def->partimgs;
  host.gamelayer->emit(crumbs);
  chewing.cancel();
  // The callback has nothing to do: only running() is asked, so ischewing holds for 5000 ms.
  chewing = after(5000, [] {});
  logActivity("eatgame", {{"item", food->id()}});
  post(evtEggFeedingSuccess{food});
}

void svNursery::waste(const std::shared_ptr<ItemBase>& food, point at) {
  // Read once, so that count and splat agree: a creature that can't eat still gets dirty, but the
  // food isn't used up.
  const bool minds = actor->canEat();
  book([&] {
    if (minds) food->decCount();
    egg->applyItem({.cost = food->def->cost, .clean = B.foodhitdirty});
  });
  if (minds) splat(*food, at);
  readytimer.reset();
  resetMotion(true);
  post(evtEggFeedingFailed{food});
}

/// The higher it is hit, the more it rocks.
void svNursery::splat(const ItemBase& food, point at) {
  actor->engine.clear();
  actor->busy = true;
  actor->setMood("sadclosed").setMood("default", 2000);
  APP->audio->play(squish(anyOf(1, squishes)));
  host.gamelayer->emit({.classes = {"partfood"},
                        .rate = 0,
                        .count = static_cast<double>(anyOf(5, 10)),
                        .x = at.x,
                        .y = at.y,
                        .forMin = {-500, -900, 0},
                        .forMax = {500, 500, 0},
                        .scale = {1, 2},
                        .pargs = {.imgs = food.def->partimgs}});
  const double push = 120 * std::abs(450 - (actor->y - at.y) + actor->bodyui->y) / 450;
  actor->impulse(at.x > AS::w50 ? -push : push);
}

emitterArgs svNursery::fromMouth(const std::string& particle) const {
  return {.classes = {particle}, .x = actor->x, .y = actor->getMouthY(), .scale = {1, 2}};
}

void svNursery::resetMotion(bool keepMood) {
  // Without this, each move outside the ring would set the default mood again.
  if (!ring.tracking()) return;
  ring.reset();
  wasDizzy = false;
  if (actor->canEat() && !keepMood && !readytimer) actor->setMood("default");
}

void svNursery::showSwirl() {
  // A quick second carry can find the old swirl still fading; its fade is cancelled, so it is
  // destroyed here instead.
  fading.cancel();
  if (swirl) swirl->destroy();
  swirl = ui->add<image>({.file = "art/microgames/feedswirl.png",
                          .fine = true,
                          .at = {.x = actor->x, .y = actor->y - 240, .scale = 2.2, .alpha = 0}});
  fading = move(*swirl, {.alpha = .6, .time = 200});
}

void svNursery::hideSwirl() {
  fading.cancel();
  // release gets here only after a carry has begun, so swirl exists.
  fading = move(*swirl, {.alpha = 0, .time = 200, .onComplete = [this] { std::exchange(swirl, nullptr)->destroy(); }});
}
