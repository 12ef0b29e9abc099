#include "egg/eggstep.h"
#include "app/tuning.h"
#include "framework/log.h"
#include "stage/bus.h"

namespace {

struct need {
  eggstat stat;
  double modelEgg::*timer;
};
constexpr std::array<need, 4> needs = {{{eggstat::food, &modelEgg::foodupdate},
                                        {eggstat::mood, &modelEgg::moodupdate},
                                        {eggstat::clean, &modelEgg::cleanupdate},
                                        {eggstat::energy, &modelEgg::energyupdate}}};

void decay(WatchedEgg& egg, const need& n) {
  const StatSpec& spec = egg.model->spec(n.stat);
  (*egg.model).*n.timer += spec.interval();
  eggstat stat = n.stat;
  double value = 0;
  if (stat == eggstat::clean) {
    const auto next = getNextClean(egg);
    if (!next) return;
    stat = next->zone;
    value = next->value;
  } else {
    value = egg.now(stat);
  }
  value += spec.decay;
  if (value != egg.model->at(stat).value) egg.waiting(stat) = value;
}

void rest(WatchedEgg& egg, double t) {
  modelEgg& e = *egg.model;
  if (e.sleepupdate <= t) {
    const double value = egg.now(eggstat::energy) + e.bodydata().sleepEnergyGain.value_or(B.sleepEnergyGain);
    e.sleepupdate += B.sleepEnergyTick;
    if (value != e.at(eggstat::energy).value) egg.waiting(eggstat::energy) = value;
  }
  if (egg.now(eggstat::energy) >= e.bodydata().energy.max) e.idle(t);
}

/// When each next change is due, the sleep's last.
using times = std::array<double, 6>;
times timesOf(const modelEgg& e) {
  return {e.sweettick, e.foodupdate, e.moodupdate, e.energyupdate, e.cleanupdate, e.sleepupdate};
}
/// A timer that matters moved on in a step and has still not reached the present.
bool isBehind(const times& before, const times& after, bool sleeps, double now) {
  for (std::size_t i = sleeps ? 5 : 0; i < (sleeps ? 6u : 5u); ++i)
    if (after[i] > before[i] && after[i] < now) return true;
  return false;
}

/// The pay for each need that is in its sweet spot, or that the type does not have.
int sweetSpots(const modelEgg& e) {
  int coins = 0;
  for (auto& n : needs) coins += !e.spec(n.stat).has() || e.isSweetByName(n.stat);
  return coins * B.sweetCoinReward;
}

}  // namespace

void eggNews::changed(const WatchedEgg& egg, eggstat stat, settled how) {
  if (!how.value) return;
  const bool tell = all || how.step;
  untold[static_cast<std::size_t>(stat)] = !tell;
  if (tell) stage::post(evtAchAttributeChange{egg.model, stat});
}

void eggNews::tellRest(const WatchedEgg& egg) {
  for (int i = 0; i < bandedStats; ++i)
    if (std::exchange(untold[static_cast<std::size_t>(i)], false))
      stage::post(evtAchAttributeChange{egg.model, static_cast<eggstat>(i)});
}

void settleEgg(WatchedEgg& egg, eggNews& news) {
  for (int i = 0; i < bandedStats; ++i)
    if (egg.pending[static_cast<std::size_t>(i)]) {
      const auto stat = static_cast<eggstat>(i);
      news.changed(egg, stat, updateStep(egg, stat));
    }
}

int stepEgg(WatchedEgg& egg, double t, eggNews& news) {
  modelEgg& e = *egg.model;
  if (e.locked) {
    if (t < e.updated) return 0;
    Log::debug("{} has its time back.", e.name);
    e.unlock();
  }

  if (e.status == eggstate::sleeping) {
    rest(egg, t);
  } else if (!e.bodydata().tutorial) {
    for (auto& n : needs)
      if (e.*n.timer <= t) decay(egg, n);
  }

  settleEgg(egg, news);

  if (e.hp <= 0) {
    e.hp = 0;
    if (e.status != eggstate::dead && !e.immortal) {
      Log::debug("An egg has died! {} has kicked the bucket.", e.name);
      e.die();
    }
    return 0;
  }
  if (e.sweettick >= t) return 0;
  e.sweettick += e.bodydata().sweettick;
  return e.bodydata().tutorial || e.status == eggstate::sleeping ? 0 : sweetSpots(e);
}

int catchUp(WatchedEgg& egg, double now) {
  modelEgg& e = *egg.model;
  e.followClockForth(now);
  const eggBody& body = e.bodydata();
  const double start = e.updated, gap = now - start;
  if (gap == 0) return 0;
  if (body.tutorial) {
    e.moodupdate = e.foodupdate = e.energyupdate = e.cleanupdate = e.sweettick = now;
    return 0;
  }
  if (!e.locked && gap < 0) {
    Log::debug("{} was last seen {} seconds from now, and waits for that time.", e.name, -gap);
    e.lock();
    return 0;
  }
  if (e.locked) {
    Log::debug("{} has its time back.", e.name);
    e.unlock();
  }

  double awake = body.sweettick;
  for (auto& n : needs)
    if (const double rate = e.spec(n.stat).decayrate; rate > 0) awake = std::min(awake, rate);
  awake *= B.sweetSpotLongUpdateMod;
  const double asleep = B.sleepEnergyTick * B.sweetSpotLongUpdateMod;

  const bool lived = e.status != eggstate::dead && e.status != eggstate::hatched;
  eggNews news{.all = false};
  int coins = 0;
  for (double s = start;;) {
    const auto before = timesOf(e);
    coins += stepEgg(egg, s, news);
    if (e.status == eggstate::dead) {
      if (lived && s < now) e.deathtime = std::floor(s);
      break;
    }
    const bool sleeps = e.status == eggstate::sleeping;
    if (s >= now && !isBehind(before, timesOf(e), sleeps, now)) break;
    s = std::min(s + (sleeps ? asleep : awake), now);
  }
  news.tellRest(egg);
  return coins;
}

void mendEgg(modelEgg& e, double now) {
  const auto mend = [&](const char* field, double& value, double right) {
    if (value == right) return;
    Log::warn("{} ({}): {} can't be {}, and is now {}.", e.name, e._id, field, value, right);
    value = right;
  };
  mend("hp", e.hp, std::clamp(e.hp, 0., e.bodydata().maxhp));
  for (int i = 0; i < bandedStats; ++i) {
    const auto stat = static_cast<eggstat>(i);
    mend(nameOf(stat), e.at(stat).value, std::clamp(e.at(stat).value, 0., e.spec(stat).max));
    int& step = e.at(stat).step;
    if (step < 0 || step > static_cast<int>(e.spec(stat).steps.size())) step = 0;
  }

  mend("created", e.created, std::min(e.created, std::max(now, e.updated)));
  // Nothing is due from before the egg was there, nor later than one interval after it was last seen.
  const double born = std::max(0., std::min(e.created, e.originalcreated.value_or(e.created)));
  mend("updated", e.updated, e.updated < born ? now : e.updated);
  const auto latest = std::max(now, e.updated);
  const auto due = [&](const char* field, double& timer, double interval) {
    mend(field, timer, timer < born || timer > latest + interval ? now : timer);
  };
  due("foodupdate", e.foodupdate, e.bodydata().food.interval());
  due("moodupdate", e.moodupdate, e.bodydata().mood.interval());
  due("cleanupdate", e.cleanupdate, e.bodydata().clean.interval());
  due("energyupdate", e.energyupdate, e.bodydata().energy.interval());
  due("sweettick", e.sweettick, e.bodydata().sweettick);
}
