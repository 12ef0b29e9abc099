// What a saved egg needs of the stat engine, which stands a floor higher and is `APP->eggtimer`. For an egg that it
// does not hold, all but `add` do nothing. `eggstat::clean` is the cleanest zone, or all four when a value is set.
#pragma once
#include <memory>
#include <optional>
#include "data/eggstats.h"

class modelEgg;

class eggKeeper {
 public:
  virtual ~eggKeeper() = default;
  /// The one that runs; none before the game has started and after it has ended.
  static inline eggKeeper* onDuty = nullptr;

  /// Takes the egg into care, unless it is dead or hatched.
  virtual void add(const std::shared_ptr<modelEgg>& egg) = 0;
  /// Lets go of the egg and saves it.
  virtual void remove(const modelEgg& egg, bool noSave = false) = 0;
  /// The value, including changes that wait to be settled.
  virtual std::optional<double> getStat(const modelEgg& egg, eggstat stat) const = 0;
  virtual void setPoints(const modelEgg& egg, eggstat stat, double value) = 0;
  virtual void adjustPoints(const modelEgg& egg, eggstat stat, double delta, bool clampAtZero = false) = 0;
  /// Forgets changes that wait to be settled; for cleanliness, those of all four zones.
  virtual void dropPoints(const modelEgg& egg, eggstat stat) = 0;
};
