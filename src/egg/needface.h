// The faces of an egg: by the name of a mood, or by a value of food, mood or energy.
#pragma once
#include <stdexcept>
#include "data/eggbody.h"
#include "data/eggmoods.h"
#include "framework/log.h"

inline const StatSpec& meterOf(const eggBody& body, eggstat meter) {
  return meter == eggstat::food ? body.food : meter == eggstat::mood ? body.mood : body.energy;
}

/// None without a stat table, and for a value that no tier covers. `report` tells the log which tier it is.
inline const eggMood* needFace(const eggBody* body, eggstat meter, double value, std::string_view report) {
  if (!body) return nullptr;
  const StatSpec& stat = meterOf(*body, meter);
  if (stat.tiers.empty() || value > stat.tiers.front().val) return nullptr;
  const std::string& tier = tierOf(stat, value);
  Log::debug(report, nameOf(meter), tier);
  return tierExpression(meter, tier);
}

inline const eggMood& moodNamed(const std::string& name) {
  const eggMood* mood = findMood(name);
  if (!mood) throw std::invalid_argument("No such mood exists \"" + name + "\".");
  return *mood;
}
