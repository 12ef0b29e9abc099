// What will become of an egg while nobody looks after it: its first need, the danger of dying, its death. Worked out
// from the saved stats in bounds from band to band, without the stat engine.
#pragma once
#include <optional>
#include "data/eggstats.h"

class modelEgg;

struct careForecast {
  // Seconds since the epoch.
  std::optional<double> death;      // nothing: it can't die
  std::optional<double> nearDeath;  // its health is low from here on
  double need = 0;                  // its first need is pressing
  std::optional<eggstat> needed;    // which one; nothing when none ever will be
};
/// What a living egg has before it if it is left alone from `now` on.
careForecast foresee(const modelEgg& egg, double now);
/// The death alone, worked out decay by decay. Nothing in the game calls it.
std::optional<double> computeDeathDateOldMethod(const modelEgg& egg, double now);
