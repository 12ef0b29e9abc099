/*
 * Shows one basket and the guest in it, with who telling the kind. An egg or a phantom is a figure
 * held in actor, while a ghost is a plain picture without one, so update passes it by. Calling
 * update regularly moves the figure and follows an egg into and out of sleep.
 */
#include "places/house/housebasket.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/housedata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "egg/sleepz.h"
#include "egg/tumbkinactor.h"
#include "stage/clock.h"
#include "stage/image.h"

static constexpr double figureScale = .5;

houseBasket::houseBasket(const Args& a) : group({.at = a.at}), index(a.index), house(a.house) {
  img = add<image>({.file = picture()});
}

bool houseBasket::owns() const {
  return std::find(house->baskets.begin(), house->baskets.end(), index) != house->baskets.end();
}

std::string houseBasket::picture() const {
  const auto& art = house->getHouseData().nursery;
  return !owns() ? art.basketForSale : house->isBasketGilded(index) ? art.goldenBasket : art.basketOwned;
}

void houseBasket::showOwned() {
  // img names the new picture at once, while the old one is still fading out. The low index keeps
  // the new picture from being laid over a seated figure.
  const auto old = std::exchange(img, add<image>({.file = picture(), .at = {.index = 1}}));
  move(*img, {.alpha = 0, .time = 400, .ease = ease::outCubic, .from = true});
  move(*old, {.alpha = 0, .time = 400, .onComplete = [it = old.get()] { it->destroy(); }});
}

void houseBasket::seat(tumbkinactor& figure) {
  insert(figure.ui);
  figure.ui->setScale(figureScale);
  figure.x = 0, figure.y = -2;  // it sinks into the cushion
  figure.setInBasket(true);
  figure.update();
  actor = figure.self<tumbkinactor>();
}

void houseBasket::seatEgg(const std::shared_ptr<modelEgg>& e) {
  who = guests::egg;
  egg = e;
  seat(*getFreshActor(egg, {.at = {.loose = true}}));
  actor->setMood("default");
}

std::shared_ptr<node> houseBasket::seatGhost(const std::shared_ptr<modelEgg>& dead) {
  who = guests::ghost;
  egg = dead;
  const auto ghost = add<sprite>({.file = "art/menus/death/ghost.png", .at = {.y = -130, .scale = .75}});
  ghost->play({.name = "float", .frames = {1, 2, 3, 4, 5, 6, 7, 8}, .time = 640});
  return ghost;
}

void houseBasket::seatPhantom() {
  who = guests::phantom;
  seat(*make<tumbkinactor>({.eggtype = "phantom", .at = {.loose = true}}));
  actor->ui->hitTestable = true;  // also at the moment when nothing of it is seen
  move(*actor->ui, {.alpha = 0, .time = 2000, .ease = ease::sway, .repeats = 0});
}

void houseBasket::dismissPhantom() {
  // haunting calls this on every basket, so those without the phantom must stay as they are.
  if (who != guests::phantom) return;
  who = guests::nobody;
  std::exchange(actor, nullptr)->destroy();
}

void houseBasket::update() {
  if (!actor) return;
  actor->update();
  if (who != guests::egg) return;
  showSleep();
  // The flag is cleared as it is read, so one change is reported once; on a visit it is left
  // alone.
  if (!APP->session.visiting && std::exchange(actor->modified, false)) APP->session.user->setShareRequired(true);
}

void houseBasket::showSleep() {
  // The running timer serves as the memory of sleep: an egg whose status has changed sleeps on
  // while it is locked, but a locked egg that was awake does not fall asleep.
  const bool asleep = egg->status == eggstate::sleeping || (snoring.running() && egg->isLocked());
  if (asleep == snoring.running()) return;
  actor->busy = asleep;
  actor->setMood(asleep ? "sleep" : "default");
  snoring.cancel();
  if (!asleep) return;
  // The first z rises at once; the timer brings the next after sleepZRate.
  hitz();
  snoring = every(B.sleepZRate, [this] { hitz(); });
}

void houseBasket::hitz() { riseZ(*this, *actor, figureScale); }
