// The forecast, and the reminders that follow from it: of eggs, of gifts and of an empty house.
#include "data/forecast.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/eggmanager.h"
#include "data/events/records.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "framework/localizer.h"
#include "stage/notices.h"

using namespace stage;

namespace {

constexpr double never = 1e6, year = 365 * 86400.;  // seconds

// Whole units, whatever the last digits of a fraction say.
double up(double x) { return std::ceil(x - 1e-6); }
double down(double x) { return std::floor(x + 1e-6); }

/// One stat on its way down. The four zones of the shell take turns, so each goes at a quarter of the pace.
struct lane {
  eggstat stat;
  const StatSpec& spec;
  double value, elapsed;  // since its last decay, in its own time
  double multiplier;
  int band = 1;

  double interval() const { return spec.interval(); }
  int last() const { return static_cast<int>(spec.steps.size()); }
  double ticksTo(double target) const { return up((value - target) / -spec.decay); }
  void findBand() {
    for (band = last(); band > 1 && spec.step(band).val < value;) --band;
  }
};

std::vector<lane> lanesOf(const modelEgg& egg, double now) {
  std::vector<lane> lanes;
  const auto add = [&](eggstat s, double next, double multiplier) {
    const StatSpec& spec = egg.spec(s);
    if (spec.has() && spec.decay < 0)
      lanes.push_back({s, spec, std::clamp(egg.at(s).value, 0., spec.max), std::max(0., now - (next - spec.interval())),
                       multiplier});
  };
  add(eggstat::food, egg.foodupdate, 1);
  add(eggstat::mood, egg.moodupdate, 1);
  add(eggstat::energy, egg.energyupdate, 1);
  for (int zone = 1; zone <= 4; ++zone) add(cleanZone(zone), egg.cleanupdate, 4);
  return lanes;
}

/// Seconds until it has slept enough; the lanes wait meanwhile.
double sleepOut(const modelEgg& egg, std::vector<lane>& lanes, double now) {
  const StatSpec& energy = egg.bodydata().energy;
  const double gain = egg.bodydata().sleepEnergyGain.value_or(B.sleepEnergyGain);
  const double ticks = std::max(0., energy.max - egg.at(eggstat::energy).value) / gain;
  const double wait = ticks * B.sleepEnergyTick + std::max(0., now - (egg.sleepupdate - B.sleepEnergyTick));
  for (lane& l : lanes) {
    l.elapsed += wait;
    if (l.stat == eggstat::energy) l.value = energy.max;
  }
  return wait;
}

/// Takes `amount` points off a stat, band by band, and answers what that does to the health.
double wearDown(lane& l, double amount) {
  double health = 0;
  while (amount > 0) {
    const StatStep& here = l.spec.step(l.band);
    const double v = l.value;
    double target = here.val < v ? here.val : l.band < l.last() ? l.spec.step(l.band + 1).val : 0;
    target = v <= 0 ? v - amount : std::max(target, v - amount);
    if (here.hps != 0) {
      const double before = down((here.val - v) / here.hps);
      const double after = target < 0 ? down(-target / here.hps) : down((here.val - target) / here.hps);
      health += (after - before) * here.hpe;
    }
    amount = std::max(amount - std::ceil(v - target), 0.);
    l.value = target;
    if ((amount > 0 || l.value <= 0) && l.band < l.last()) ++l.band;
  }
  return health;
}

}  // namespace

careForecast foresee(const modelEgg& egg, double now) {
  careForecast f;
  auto lanes = lanesOf(egg, now);
  double t = now;
  if (egg.status == eggstate::sleeping) t += sleepOut(egg, lanes, now);

  double wait = never;
  for (lane& l : lanes) {
    const double w = (l.ticksTo(l.spec.step(l.spec.baseidx + 1).val) * l.interval() - l.elapsed) * l.multiplier;
    if (w < wait) {
      wait = w;
      f.needed = l.stat;
    }
    l.findBand();
  }
  f.need = t + std::max(wait, B.notifStatusDelay);

  const double limit = egg.bodydata().maxhp * B.notifNearDeathPercentage;
  double health = egg.hp;
  if (health <= limit) f.nearDeath = now + B.notifStatusDelay;
  while (health > 0) {
    if (t > now + year) return f;
    double step = never, loss = 0;
    double least = 0;  // a shorter step might bring no decay, and so no end
    for (lane& l : lanes) {
      loss -= l.spec.step(l.band).hpe / l.interval() / l.multiplier;
      if (l.spec.step(l.band).hpe < 0) least = std::max(least, l.interval() * l.multiplier);
      const double below = l.spec.step(std::min(l.band + 1, l.last())).val;
      if (l.elapsed > l.interval())
        step = 0;
      else if (l.value > below)
        step = std::min(step, (std::max(1., l.ticksTo(below)) * l.interval() + l.elapsed) * l.multiplier);
    }
    if (step == never && loss <= 0) return f;  // nothing can harm it any more
    if (loss > 0) {
      const double most = std::max(least, (f.nearDeath ? health : limit) / loss);
      if (step == never || most < step) step = most;
    }
    t += step;
    for (lane& l : lanes) {
      const double passed = (step + l.elapsed) / l.multiplier;
      const double ticks = std::max(0., down(passed / l.interval()));
      health += wearDown(l, ticks * -l.spec.decay);
      l.elapsed = passed - ticks * l.interval();
    }
    if (!f.nearDeath && health < limit) f.nearDeath = t;
  }
  f.death = t;
  return f;
}

namespace {

/// Reminds the player of one egg. Answers when it will die; nothing when it can't.
std::optional<double> scheduleEggNotifications(const modelEgg& egg, double now) {
  const auto f = foresee(egg, now);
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
