// The forecast, and the reminders that follow from it: of eggs, of gifts and of an empty house.
#include "data/forecast.h"
#include <chrono>
#include "app/app.h"
#include "app/tuning.h"
#include "data/eggmanager.h"
#include "data/events/records.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "stage/notices.h"

using namespace stage;

namespace {

constexpr double never = 1e6, year = 365 * 86400.;  // seconds

// Whole units, whatever the last digits of a fraction say.
double up(double x) { return std::ceil(x - 1e-6); }
double down(double x) { return std::floor(x + 1e-6); }

/// One stat on its way down.
struct lane {
  eggstat stat;
  const StatSpec& spec;
  double interval;        // seconds from one decay to the next
  double value, elapsed;  // since its last decay

  int last() const { return static_cast<int>(spec.steps.size()); }
  /// Where its value lies: a band reaches from its own `val` down to that of the next one.
  int band() const {
    int i = last();
    while (i > 1 && spec.step(i).val < value) --i;
    return i;
  }
  double untilDecay() const { return interval - elapsed; }
  double until(double target) const { return up((value - target) / -spec.decay) * interval - elapsed; }

  /// Health changed by a unit. A zone that has no cleanness left is passed over: nothing wears it any further.
  double harm(int band) const { return band == last() && isCleanZone(stat) ? 0 : spec.step(band).hpe; }
  /// What it has cost in health to come down to this value from the sweet spot.
  double toll() const {
    double health = 0;
    for (int i = spec.baseidx + 1; i <= last(); ++i) {
      const StatStep& here = spec.step(i);
      if (value >= here.val || here.hps == 0) continue;
      const double lowest = i < last() ? std::max(value, spec.step(i + 1).val) : value;
      health += down((here.val - lowest) / here.hps) * harm(i);
    }
    return health;
  }
  /// Lets time pass, and answers what that does to the health.
  double wear(double seconds) {
    const double before = toll(), ticks = down((elapsed + seconds) / interval);
    elapsed += seconds - ticks * interval;
    value += ticks * spec.decay;
    return toll() - before;
  }
};

/// An egg that nobody looks after.
struct loneEgg {
  std::vector<lane> lanes;
  double t, health;

  loneEgg(const modelEgg& egg, double now) : t(now), health(egg.hp) {
    const bool sleeps = egg.status == eggstate::sleeping;
    double slept = 0;  // which wore nothing down
    if (sleeps) {
      const double wakes = wakeTime(egg, now);
      slept = std::min(now, wakes) - egg.sleepstart;
      t = std::max(now, wakes);
    }
    const auto add = [&](eggstat s, double value, double next, int turns) {
      const StatSpec& spec = egg.spec(s);
      if (spec.has() && spec.decay < 0)
        lanes.push_back({s, spec, spec.interval() * turns, std::clamp(value, 0., spec.max),
                         std::max(0., now - slept - (next - spec.interval()))});
    };
    add(eggstat::food, egg.at(eggstat::food).value, egg.foodupdate, 1);
    add(eggstat::mood, egg.at(eggstat::mood).value, egg.moodupdate, 1);
    add(eggstat::energy, sleeps ? egg.bodydata().energy.max : egg.at(eggstat::energy).value, egg.energyupdate, 1);

    // The cleanest zone is worn first, so those that are still clean get dirty together.
    const StatSpec& clean = egg.bodydata().clean;
    const double dirty = clean.step(clean.baseidx + 1).val;
    double mean = 0;
    for (int zone = 1; zone <= 4; ++zone) mean += egg.at(cleanZone(zone)).value / 4;
    for (int zone = 1; zone <= 4; ++zone) {
      const double value = egg.at(cleanZone(zone)).value;
      add(cleanZone(zone), value > dirty ? mean : value, egg.cleanupdate, 4);
    }
    pass(0);  // a decay may be due by now
  }
  static double wakeTime(const modelEgg& egg, double now) {
    const double gain = egg.bodydata().sleepEnergyGain.value_or(B.sleepEnergyGain);
    const double ticks = (egg.bodydata().energy.max - egg.at(eggstat::energy).value) / gain;
    return std::min(egg.sleepupdate, now + B.sleepEnergyTick) + std::max(0., ticks - 1) * B.sleepEnergyTick;
  }
  void pass(double seconds) {
    t += seconds;
    for (lane& l : lanes) health += l.wear(seconds);
  }
};

}  // namespace

careForecast foresee(const modelEgg& egg, double now) {
  careForecast f;
  loneEgg alone(egg, now);

  double wait = never;
  for (const lane& l : alone.lanes)
    if (const double w = l.until(l.spec.step(l.spec.baseidx + 1).val); w < wait) {
      wait = w;
      f.needed = l.stat;
    }
  f.need = alone.t + std::max(wait, B.notifStatusDelay);

  const double limit = egg.bodydata().maxhp * B.notifNearDeathPercentage;
  if (alone.health <= limit) f.nearDeath = now + B.notifStatusDelay;
  while (alone.health > 0) {
    if (alone.t > now + year) return f;
    double step = never, loss = 0;
    double least = never;  // a shorter step would bring no loss, and so no end
    for (const lane& l : alone.lanes) {
      const int band = l.band();
      if (band < l.last()) step = std::min(step, std::max(l.untilDecay(), l.until(l.spec.step(band + 1).val)));
      if (l.harm(band) >= 0) continue;
      loss -= l.harm(band) / l.interval;
      least = std::min(least, l.untilDecay());
    }
    if (loss > 0) step = std::min(step, std::max(least, (alone.health - (f.nearDeath ? 0 : limit)) / loss));
    if (step == never && loss <= 0) return f;  // nothing can harm it any more
    alone.pass(step);
    if (!f.nearDeath && alone.health < limit) f.nearDeath = alone.t;
  }
  f.death = alone.t;
  return f;
}

std::optional<double> computeDeathDateOldMethod(const modelEgg& egg, double now) {
  loneEgg alone(egg, now);
  while (alone.health > 0 && alone.t < now + year) {
    double next = never;
    for (const lane& l : alone.lanes) next = std::min(next, l.untilDecay());
    alone.pass(next);
  }
  if (alone.health > 0) return {};
  return alone.t;
}

namespace {

/// Reminds the player of one egg. Answers when it will die; nothing when it can't.
std::optional<double> scheduleEggNotifications(const modelEgg& egg, double now) {
  const auto began = std::chrono::steady_clock::now();
  const auto f = foresee(egg, now);
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - began;
  Log::debug("The forecast for {} took {}s", egg.name, took.count());
  const auto alert = [&](const char* text, double time) {
    if (!f.death || time < *f.death)
      notices::schedule(time - now, {.alert = fill(L(text), {egg.name, egg.name}), .badge = 1});
  };
  if (f.needed) {
    const bool dirty = isCleanZone(*f.needed);
    alert(dirty                       ? "notifDirtyMessage"
          : f.needed == eggstat::food ? "notifHungryMessage"
          : f.needed == eggstat::mood ? "notifUnhappyMessage"
                                      : "notifTiredMessage",
          f.need);
  }
  if (egg.hatchTime() > now) alert("notifHatchMessage", egg.hatchTime());
  if (f.nearDeath) alert("notifNearDeathMessage", *f.nearDeath);
  return f.death;
}

void remindOfGifts(const playerWorld& world, double now) {
  const CritterRecord* first = nullptr;
  for (auto& [id, house] : world.houses)
    for (auto& yard : house->backyard)
      for (auto& c : yard.critters)
        if (c->hasreward == false && c->timestamp > now && (!first || c->timestamp < first->timestamp)) first = c.get();
  if (first)
    notices::schedule(first->timestamp - now,
                      {.alert = L("notifGiftWaitingMessage"), .badge = 1, .custom = {{"critter", first->egg_id}}});
}

}  // namespace

void eggmanager::scheduleNotifications() {
  const double now = wallTime();
  notices::cancelAll();
  remindOfGifts(home, now);

  double lastDeath = now;
  bool forEver = false;
  for (auto& [name, house] : home.houses) {
    if (house->state != "normal") continue;
    for (auto& id : house->eggs) {
      const auto egg = home.eggs.find(id);
      if (egg == home.eggs.end() || egg->second->bodydata().tutorial || !egg->second->alive()) continue;
      const auto death = scheduleEggNotifications(*egg->second, now);
      if (death)
        lastDeath = std::max(lastDeath, *death);
      else
        forEver = true;
    }
  }
  const bool empty = home.housenames.empty() || home.houses[home.housenames[0]]->eggs.empty();
  if (empty || (lastDeath > now && !forEver))
    notices::schedule(lastDeath - now + B.notifEmptyHouseDuration, {.alert = L("notifEmptyHouseMessage"), .badge = 1});
  post(evtScheduleNotifications{});
}
