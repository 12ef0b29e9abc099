// The stat table of one egg type: what makes the types behave differently. `data/stattables.h` reads the tables; the
// saved models, the stat engine and many screens look into them.
#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>
#include "framework/fields.h"
#include "stage/geometry.h"

/// One band of a stat. `val` is its edge next to the sweet spot; bands fall from the stat's `max` to 0.
struct StatStep {
  double val = 0;
  std::string att;     // the stat that a move through this band transfers points to; none when empty
  double ate = 0;      // points transferred per unit
  double ats = 10000;  // points of movement per transfer unit
  double hpe = 0;      // health changed per unit
  double hps = 0;      // points of movement per health unit, 0 = no effect on health

  template <class F>
  void fields(F& f) {
    f("val", val);
    f.maybe("att", att);
    f.maybe("ate", ate);
    f.maybe("ats", ats);
    f("hpe", hpe);
    f("hps", hps);
  }
};

/// One face tier: the tier of a value is the last one in the list whose `val` still reaches it.
struct StatTier {
  double val = 0;
  std::string tierName;

  template <class F>
  void fields(F& f) {
    f("val", val);
    f("tierName", tierName);
  }
};

struct StatColors {
  stage::color sweet, min, max;

  template <class F>
  void fields(F& f) {
    f("sweet", sweet);
    f("min", min);
    f("max", max);
  }
};

struct StatSpec {
  double max = 0, min = 0;  // a `max` of 0: the type does not have this stat
  double base = 0;          // the ideal value
  int baseidx = 1;          // the sweet spot's place in `steps`, counted from 1
  double decay = 0;         // points of one decay, below 0
  double decayrate = 0;     // seconds between two decays
  std::vector<StatStep> steps;
  std::vector<StatTier> tiers;  // food, mood and energy only
  std::optional<StatColors> colors;

  /// Steps count from 1, the highest band first. Past either end the nearest one answers.
  const StatStep& step(int i) const {
    return steps[static_cast<std::size_t>(std::clamp(i, 1, static_cast<int>(steps.size())) - 1)];
  }
  /// Seconds from one decay to the next.
  double interval() const { return decayrate > 0 ? decayrate : 500; }
  bool has() const { return max > 0; }

  template <class F>
  void fields(F& f) {
    f("max", max);
    f("min", min);
    f("base", base);
    f("baseidx", baseidx);
    f("decay", decay);
    f("decayrate", decayrate);
    f("steps", steps);
    f.maybe("tiers", tiers);
    f.maybe("colors", colors);
  }
};

struct ShineSpec {
  double opacity = 1;
  bool sparkly = false;

  template <class F>
  void fields(F& f) {
    f.maybe("opacity", opacity);
    f.maybe("sparkly", sparkly);
  }
};

struct eggBody {
  std::string bodyimg;
  stage::color outlineTint;
  std::array<std::string, 2> face;  // the eyes and the mouth that an egg wears when it wears nothing else
  double difficulty = 0;
  double maxhp = 10000;
  double hatchtime = 0;  // seconds from the adoption to the hatching
  double sweettick = 0;  // seconds between two sweet-spot ticks
  int iconid = 0;
  bool tutorial = false;
  std::optional<ShineSpec> shiny;
  std::optional<double> sleepEnergyGain;
  // The tickle activity's tuning values of the same names apply where these are absent.
  std::optional<double> tickleAnnoyAt, tickleMax, tickleAnnoyMax, tickleAnnoyCooldown, tickleMoodCooldown,
      tickleTickleCooldown, tickleLaughRewardTick, tickleLaughMoodReward, tickleMaxCoinsPerSess;
  StatSpec food, mood, clean, energy;

  template <class F>
  void fields(F& f) {
    f("bodyimg", bodyimg);
    f("outlineTint", outlineTint);
    f("face", face);
    f("difficulty", difficulty);
    f("maxhp", maxhp);
    f("hatchtime", hatchtime);
    f("sweettick", sweettick);
    f("iconid", iconid);
    f.maybe("tutorial", tutorial);
    f.maybe("shiny", shiny);
    f.maybe("sleepEnergyGain", sleepEnergyGain);
    f.maybe("tickleAnnoyAt", tickleAnnoyAt);
    f.maybe("tickleMax", tickleMax);
    f.maybe("tickleAnnoyMax", tickleAnnoyMax);
    f.maybe("tickleAnnoyCooldown", tickleAnnoyCooldown);
    f.maybe("tickleMoodCooldown", tickleMoodCooldown);
    f.maybe("tickleTickleCooldown", tickleTickleCooldown);
    f.maybe("tickleLaughRewardTick", tickleLaughRewardTick);
    f.maybe("tickleLaughMoodReward", tickleLaughMoodReward);
    f.maybe("tickleMaxCoinsPerSess", tickleMaxCoinsPerSess);
    f("food", food);
    f("mood", mood);
    f("clean", clean);
    f("energy", energy);
  }
};
