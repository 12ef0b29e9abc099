/*
 * Holds the watched eggs and moves them on in two ways: frame steps them while the clock runs
 * evenly, and loopUpdate catches them up after an absence, which lastLook reveals. Coins from a
 * step are offered to listeners first, while those from an absence go straight to the house.
 * During a visit eggs are neither stepped, caught up nor settled.
 */
#include "egg/statengine.h"
#include "app/app.h"
#include "data/booking.h"
#include "data/bookkeeper.h"
#include "data/eggmanager.h"
#include "data/eggmoods.h"
#include "data/events/records.h"
#include "data/modelhouse.h"
#include "egg/eggstep.h"
#include "framework/log.h"
#include "stage/clock.h"
#include "stage/stage.h"

using namespace stage;

namespace {
constexpr double longestPause = 60;  // seconds between two frames that the frames themselves make up for

bool visiting() { return APP && APP->session.visiting; }

void payHouse(const modelEgg& egg, int coins) {
  if (!APP || !APP->manager) return;
  if (const auto house = APP->manager->getHouseByEgg(egg)) house->adjustCoins({.coins = coins, .basketId = egg.slot});
}
}  // namespace

statengine::statengine() : lastLook(wallTime()) {
  hear<applicationResume>([this] {
    lastLook = wallTime();
    Log::debug("LU: Long updating eggs after device wakeup.");
    // The index is checked against the list each time and the copied pointer holds the egg, so a
    // change of the list during the update leaves nothing dangling.
    for (std::size_t i = 0; i < held.size(); ++i) loopUpdate(*std::shared_ptr(held[i]));
  });
  // Unlike removeAll, this drops the eggs without saving, so that the old records are not written
  // over the saves that replace them.
  hear<evtSavesReplacing>([this] { held.clear(); });
  hear<evtAboutToSave>([this] { settle(); });
  hear<forcehatch>([this](const forcehatch& e) {
    if (const auto egg = find(e.id); egg && hatch) hatch(egg->model);
  });
  hear<makehatchable>([this](const makehatchable& e) {
    const auto egg = find(e.id);
    if (!egg) return;
    egg->model->originalcreated = egg->model->created;
    // The egg's age becomes exactly its hatch time: with a hatchtime of 3600, it was created 3600
    // seconds ago.
    egg->model->created = wallTime() - egg->model->bodydata().hatchtime;
  });

  onDuty = this;
}

void statengine::start() {
  // A second start while the timer runs adds no second one, which would step the eggs twice a
  // frame.
  if (!running.running()) running = eachFrame([this] { frame(); });
}

void statengine::stop() { running.cancel(); }

void statengine::onDestroy() {
  removeAll();
  // An engine made later has already taken over onDuty and must keep it.
  if (onDuty == this) onDuty = nullptr;
}

std::shared_ptr<WatchedEgg> statengine::get(const modelEgg& egg) const {
  for (auto& e : held)
    if (e->model.get() == &egg) return e;
  return nullptr;
}

std::shared_ptr<WatchedEgg> statengine::find(const std::string& id) const {
  for (auto& e : held)
    if (e->model->_id == id) return e;
  return nullptr;
}

void statengine::add(const std::shared_ptr<modelEgg>& egg) {
  if (has(*egg) || egg->status == eggstate::dead || egg->status == eggstate::hatched) return;
  const auto watched = std::make_shared<WatchedEgg>(WatchedEgg{.model = egg});
  held.push_back(watched);
  // The record is mended before the time away is worked through, since the catch-up builds on its
  // values.
  mendEgg(*egg, wallTime());
  loopUpdate(*watched);
  if (egg->locked) return;
  // A zone whose step is still 0 has none worked out yet; locked eggs have left before this.
  for (int zone = 1; zone <= 4; ++zone)
    if (egg->at(cleanZone(zone)).step == 0) updateStep(*watched, cleanZone(zone));
}

void statengine::remove(const modelEgg& egg, bool noSave) {
  const auto watched = get(egg);
  if (!watched) return;
  if (!noSave) watched->model->save();
  std::erase(held, watched);
}

void statengine::removeAll() {
  // The loop runs over a copy, so a change of the list during a save can't upset it.
  for (auto& egg : std::vector(held)) egg->model->save();
  held.clear();
}

std::optional<double> statengine::getStat(const modelEgg& egg, eggstat stat) const {
  const auto watched = get(egg);
  if (!watched) return {};
  if (stat == eggstat::hp) return egg.hp;
  if (stat != eggstat::clean) return watched->now(stat);
  const auto next = getNextClean(*watched);
  // An egg that is held but has no next zone to clean answers 0; one that is not held answers
  // nothing.
  return next ? next->value : 0;
}

// Health is written at once. Other values are left waiting in the watched egg, and cleanliness
// waits in all four zones alike.
void statengine::setPoints(const modelEgg& egg, eggstat stat, double value) {
  const auto watched = get(egg);
  if (!watched) return;
  if (stat == eggstat::hp) {
    watched->model->hp = value;
  } else if (stat == eggstat::clean) {
    for (int zone = 1; zone <= 4; ++zone) watched->waiting(cleanZone(zone)) = value;
  } else {
    watched->waiting(stat) = value;
  }
}

void statengine::adjustPoints(const modelEgg& egg, eggstat stat, double delta, bool clampAtZero) {
  if (const auto watched = get(egg)) applyPoints(*watched, stat, delta, clampAtZero);
}

void statengine::dropPoints(const modelEgg& egg, eggstat stat) {
  const auto watched = get(egg);
  if (!watched || stat == eggstat::hp) return;
  if (stat == eggstat::clean)
    for (int zone = 1; zone <= 4; ++zone) watched->waiting(cleanZone(zone)).reset();
  else
    watched->waiting(stat).reset();
}

/// A computer that slept with the window open tells nobody: only the clock has leapt. That is an absence like any
/// other.
void statengine::followClock() {
  const double now = wallTime();
  // The exchange moves lastLook on at every call, so the gap runs from one look to the next. A gap
  // of 60 seconds is left to the frames; 61 counts as an absence.
  if (now - std::exchange(lastLook, now) <= longestPause) return;
  // An egg whose record already reaches this moment has nothing to make up for.
  for (const auto& egg : std::vector(held))
    if (egg->model->updated < now) loopUpdate(*egg);
}

void statengine::frame() {
  if (visiting()) return;
  followClock();
  const double now = wallTime();
  eggNews news;
  // The size is read anew on each turn, because the event that reward posts may change the list.
  for (std::size_t i = 0; i < held.size(); ++i) {
    const auto egg = held[i];  // a listener may let go of it
    if (const int coins = stepEgg(*egg, now, news)) reward(*egg, coins);
  }
}

/// What an item gave is saved together with the item's end. The second round is for what the first has pulled at.
void statengine::settle() {
  if (visiting()) return;
  followClock();  // before the save moves `updated`
  eggNews news;
  for (int round = 0; round < 2; ++round)
    for (const auto& egg : std::vector(held))
      if (!egg->model->locked) settleEgg(*egg, news);
}

void statengine::loopUpdate(WatchedEgg& egg) {
  if (visiting()) return;
  bookSoon([&] {
    if (const int coins = catchUp(egg, wallTime()); coins > 0) payHouse(*egg.model, coins);
  });
}

void statengine::reward(WatchedEgg& egg, int coins) {
  eggStatus event{.egg = egg.model, .reward = coins};
  // A listener that sets claimed takes over the payment; the house pays only when nobody did, so
  // the coins are not given twice.
  bookSoon([&] {
    post(event);
    if (!event.claimed) payHouse(*egg.model, coins);
  });
}
