// An egg under the stat engine's care, with the changes that wait to be settled, and the rules by which a change goes
// through the step bands of its stat: what lies away from the sweet spot can cost health and pull at other stats.
#pragma once
#include "data/modelegg.h"

struct evtAchAttributeChange {
  std::shared_ptr<modelEgg> egg;
  eggstat attr;
};

struct WatchedEgg {
  std::shared_ptr<modelEgg> model;
  std::array<std::optional<double>, bandedStats> pending;

  std::optional<double>& waiting(eggstat s) { return pending.at(static_cast<std::size_t>(s)); }
  /// What waits, else the settled value.
  double now(eggstat s) const { return pending.at(static_cast<std::size_t>(s)).value_or(model->at(s).value); }
};

/// The band of a value, counted from 1 at the top.
int getStep(const StatSpec& stat, double value);

struct cleanChoice {
  eggstat zone;
  double value;
};
/// The zone that a change of cleanliness goes to: the cleanest one. None when every zone is at 0.
std::optional<cleanChoice> getNextClean(const WatchedEgg& egg);

/// Health changes at once, everything else waits for `updateStep`.
void applyPoints(WatchedEgg& egg, eggstat stat, double delta, bool clampAtZero = false);

struct settled {
  bool value = false, step = false;  // what changed
};
/// Settles what waits for one of the banded stats.
settled updateStep(WatchedEgg& egg, eggstat stat);
