#include "places/yard/yardhand.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/critterdata.h"
#include "data/events/places.h"
#include "data/modelhouse.h"
#include "framework/appsize.h"
#include "framework/log.h"
#include "places/yard/releasebox.h"
#include "places/yard/yards.h"
#include "stage/curves.h"

std::shared_ptr<CritterRecord> yardHand::seatOf(const yardCritter& c) const {
  return box && &c == box->newcomer.get() ? box->candidate()->data : c.data;
}

std::shared_ptr<yardCritter> yardHand::figureOn(int slot) const {
  for (auto& c : scene->critters) {
    const auto seat = seatOf(*c);
    if (!c->destroyed() && c->state() == yardCritter::standing && seat->yard == scene->currentYard() &&
        seat->slot == slot)
      return c;
  }
  return nullptr;
}

bool yardHand::fromBox() const { return box && held == box->candidate(); }

/// A creature from another yard can't be put there.
bool yardHand::overBox() const {
  return box && box->covers(at) && (fromBox() || seatOf(*held)->yard == scene->currentYard());
}

// Carrying

void yardHand::pickUp(const std::shared_ptr<yardCritter>& c, point where) {
  APP->audio->play("cork");
  held = c;
  at = where;
  open = false;
  scene->hideSpinner();
  scene->front->insert(c->ui);
  c->lift();
  rising = tween({.time = 100, .step = [this, from = point{c->x, c->y}, scale = c->ui->xScale()](double k) {
                    carry();
                    held->x = std::lerp(from.x, held->x, k), held->y = std::lerp(from.y, held->y, k);
                    held->ui->setScale(std::lerp(scale, B.CRITTER_DRAG_SCALE, k));
                  }});
}

void yardHand::follow(point where) {
  if (open) return;
  at = where;
  rising.cancel();
  carry();
}

/// The finger holds it by its middle.
void yardHand::carry() {
  const double s = B.CRITTER_DRAG_SCALE;
  const point feet = scene->front->toLocal(at) + point{held->def.dx, held->def.dy + held->size().y / 2} * s;
  held->x = feet.x, held->y = feet.y;
  held->ui->setScale(s);
  held->update();
}

void yardHand::arrived() const {
  Log::debug("Critter we are holding is now in yard {}...", scene->currentYard());
  if (seatOf(*held)->yard == scene->currentYard()) Log::debug("...which is its original yard");
}

void yardHand::update() {
  if (held && open && !scene->switching()) stopDrag();
  if (held) showTarget();
}

void yardHand::showTarget() {
  const int slot = !held || overBox() || scene->switching() ? 0 : scene->slotAt({held->x, held->y});
  scene->showSlots(held != nullptr, slot);
  const auto under = slot ? figureOn(slot) : nullptr;
  for (auto& c : scene->critters) c->ui->alpha = c == under ? .5 : 1;
  if (box) box->showFrame(held && overBox());
}

// The drop

void yardHand::stopDrag() {
  rising.cancel();
  const int slot = overBox() ? 0 : scene->slotAt({held->x, held->y});
  book([&] {
    if (fromBox()) {
      if (const auto other = slot ? figureOn(slot) : nullptr) {
        Log::debug("swapping from release popup to yard!");
        swapWithBox(other, settleOn(slot));
        flyToBox(*other);
      } else {
        Log::debug(overBox() ? "setting back down in the release popup!"
                             : "not a valid spot, so snap back to the release popup!");
        box->seat(*held);
      }
    } else if (overBox()) {
      Log::debug("swapping from yard to release popup!");
      const auto other = box->candidate();
      swapWithBox(held, {});
      box->seat(*held);
      flyHome(*other);
    } else if (slot) {
      dropOn(slot);
    } else {
      dropNowhere();
    }
  });
  held.reset();
  showTarget();
  scene->checkForRewards();
}

/// Answers how far from the slot's middle it now stands.
point yardHand::settleOn(int slot) {
  held->settle();
  scene->placeCritter(*held, held->rest);
  return held->rest - scene->restOf({.id = held->def.id, .slot = slot});
}

void yardHand::dropOn(int slot) {
  const auto other = figureOn(slot);
  const auto seat = seatOf(*held);
  const bool carried = seat->yard != scene->currentYard();
  if (other)
    Log::debug(carried ? "Swapping critters in different yards!" : "Swapping critters in same yard!");
  else
    Log::debug(seat->slot == slot && !carried ? "Set it down where we grabbed it from!"
                                              : "Set it down in an empty spot where it was not before...");
  if (carried && !other) Log::debug("...in a different yard!");
  moveCritter(*house, seat, {scene->currentYard(), slot}, settleOn(slot));
  const auto tell = [house = house] { post(evtCritterMoved{house}); };
  if (other && carried)
    flyAway(*other, tell);
  else if (other)
    flyHome(*other);
  else if (carried)
    tell();
}

void yardHand::dropNowhere() {
  Log::debug("Set down in an invalid spot!");
  const auto seat = seatOf(*held);
  if (seat->yard == scene->currentYard())
    scene->placeCritter(*held, scene->restOf(*seat));
  else
    flyAway(*held);
}

/// The one in the box takes the other's place, and the other one is the next to go.
void yardHand::swapWithBox(const std::shared_ptr<yardCritter>& other, point offset) {
  const auto leaving = box->candidate();
  const auto place = seatOf(*other);
  const auto kept = box->holdsNewcomer() ? place->offset : leaving->data->offset;  // where the newcomer stands
  const auto taker = box->holdsNewcomer() ? place : leaving->data;
  if (const auto displaced = moveCritter(*house, taker, {place->yard, place->slot}, offset)) displaced->offset = kept;
  box->choose(other);
}

// Flights

void yardHand::fly(yardCritter& c, point to, double scale, std::function<void()> then) {
  scene->front->insert(c.ui);
  c.fly({.to = to,
         .scale = scale,
         .time = B.CRITTER_MOVE_TIME,
         .ease = ease::named(B.CRITTER_EASING),
         .onComplete = whileHere(std::move(then))});
}

void yardHand::flyHome(yardCritter& c) {
  const point home = scene->restOf(*seatOf(c));
  fly(c, home, 1, [this, home, it = &c] {
    scene->placeCritter(*it, home);
    scene->checkForRewards();
  });
}

void yardHand::flyToBox(yardCritter& c) {
  fly(c, box->spot(), releaseBox::fitted(c), [this, it = &c] { box->seat(*it); });
}

/// Out of the window, towards the yard in which it lives.
void yardHand::flyAway(yardCritter& c, std::function<void()> then) {
  const bool left = c.data->yard < scene->currentYard();
  const double x = left ? AS::screen().left - c.size().x : AS::screen().right + c.size().x;
  fly(c, {x, AS::h65}, 1, [then = std::move(then), it = &c] {
    it->destroy();
    if (then) then();
  });
}
