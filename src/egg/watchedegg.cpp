#include "egg/watchedegg.h"
#include "app/tuning.h"
#include "framework/log.h"
#include "stage/clock.h"

int getStep(const StatSpec& stat, double value) {
  const int n = static_cast<int>(stat.steps.size()), sweet = stat.baseidx;
  if (value >= stat.max) return 1;
  if (value <= 0) return n;
  for (int k = 2; k < sweet; ++k)
    if (value >= stat.step(k).val) return k;
  if (value > stat.step(sweet + 1).val) return sweet;
  int k = sweet + 1;
  while (k < n - 1 && value <= stat.step(k + 1).val) ++k;
  return k;
}

std::optional<cleanChoice> getNextClean(const WatchedEgg& egg) {
  if (B.randomDirtyZones) {
    const eggstat zone = cleanZone(static_cast<int>(stage::random().whole(1, 4)));
    return cleanChoice{zone, egg.model->at(zone).value};
  }
  std::optional<cleanChoice> best;
  for (int i = 1; i <= 4; ++i)
    if (const double value = egg.now(cleanZone(i)); value > (best ? best->value : 0)) best = {cleanZone(i), value};
  return best;
}

void applyPoints(WatchedEgg& egg, eggstat stat, double delta, bool clampAtZero) {
  if (delta == 0) return;
  const auto sum = [&](double value) { return clampAtZero ? std::max(0., value + delta) : value + delta; };
  if (stat == eggstat::hp) {
    egg.model->hp = sum(egg.model->hp);
  } else if (stat == eggstat::clean) {
    if (const auto next = getNextClean(egg)) egg.waiting(next->zone) = sum(next->value);
  } else {
    egg.waiting(stat) = sum(egg.now(stat));
  }
}

namespace {

/// A move through the bands of one stat, away from its sweet spot. A way into a band is counted in whole units from the
/// band's edge next to the sweet spot; the width of a band is not rounded.
struct passage {
  WatchedEgg& egg;
  const StatSpec& stat;
  const char* name;
  bool up;

  /// Up to the next band away from the sweet spot.
  double width(int band) const {
    if (up) return stat.step(band - 1).val - stat.step(band).val;
    if (band < static_cast<int>(stat.steps.size())) return stat.step(band).val - stat.step(band + 1).val;
    Log::error("!_! ({}) cstep val is nil? cstep {}: {}, cstep+1 {}: nil", name, band, stat.step(band).val, band + 1);
    return stat.step(band).val;
  }
  double into(int band, double value) const { return up ? value - stat.step(band).val : stat.step(band).val - value; }
  /// The same, where what lies beyond the stat's range counts from its end.
  double beyond(int band, double value) const {
    if (up && value > stat.max) return value - stat.max;
    if (!up && value < 0) return -value;
    return into(band, value);
  }
  double units(int band, double value) const { return std::floor(beyond(band, value) / stat.step(band).ats); }
  /// Without a unit there is no effect on health.
  static double share(const StatStep& s, double way) { return s.hps == 0 ? 0 : way / s.hps; }
  static double healthUnits(const StatStep& s, double way) { return std::floor(share(s, way)); }

  void effect(int band, double transfers, double health) const {
    const StatStep& s = stat.step(band);
    if (!s.att.empty()) applyPoints(egg, *statNamed(s.att), transfers * s.ate);
    egg.model->hp += health * s.hpe;
  }

  void within(int band, double from, double to) const {
    const StatStep& s = stat.step(band);
    effect(band, units(band, to) - units(band, from),
           healthUnits(s, up ? into(band, to) : beyond(band, to)) - healthUnits(s, into(band, from)));
  }
  void leave(int band, double from) const {
    const StatStep& s = stat.step(band);
    const double way = width(band);
    effect(band, way / s.ats - units(band, from), share(s, way) - healthUnits(s, into(band, from)));
  }
  void cross(int band) const {
    const StatStep& s = stat.step(band);
    effect(band, width(band) / s.ats, share(s, width(band)));
  }
  void enter(int band, double to) const {
    effect(band, units(band, to), healthUnits(stat.step(band), beyond(band, to)));
  }

  void go(int from, int to, double old, double value) const {
    if (from == to) return within(to, old, value);
    const int sweet = stat.baseidx;
    if (up) {
      if (from > 1 && from < sweet) leave(from, old);
      for (int k = to + 1; k < std::min(from, sweet); ++k) cross(k);
    } else {
      if (from > sweet) leave(from, old);
      for (int k = std::max(from, sweet) + 1; k < to; ++k) cross(k);
    }
    enter(to, value);
  }
};

}  // namespace

settled updateStep(WatchedEgg& egg, eggstat which) {
  modelEgg& model = *egg.model;
  const StatSpec& stat = model.spec(which);
  statState& state = model.at(which);
  const double old = state.value;
  if (state.step == 0) state.step = getStep(stat, old);

  // A change that ends at exactly 0 waits for the next one.
  const auto value = egg.waiting(which);
  if (!value || *value == 0) return {};

  const char* const name = nameOf(isCleanZone(which) ? eggstat::clean : which);
  const int last = static_cast<int>(stat.steps.size()), from = state.step;
  if (from < 1 || from > last) {
    Log::error("!!! cstep val is nil? {}: nil  ({})", from, name);
    state.step = std::clamp(from, 1, last);
    return {};
  }

  const int to = getStep(stat, *value);
  const bool up = *value > old;
  const passage way{egg, stat, name, up};
  if (to != stat.baseidx && (up ? *value > stat.base : *value < stat.base)) way.go(from, to, old, *value);

  state.step = to;
  state.value = std::clamp(*value, 0., stat.max);
  egg.waiting(which).reset();
  return {.value = state.value != old, .step = to != from};
}
