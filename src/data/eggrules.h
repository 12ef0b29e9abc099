// What the saved models need of the egg simulation, which stands a floor higher. The egg room fills these in before the
// first egg is made or loaded: the stat tables when the game starts, the stat engine and the creature when they exist.
//
//   eggrules().body = [](const std::string& type) { return … };
//   eggrules().adjustPoints = [](modelEgg& egg, eggstat stat, double delta, bool clampAtZero) { … };
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include "data/eggbody.h"
#include "data/eggstats.h"

class modelEgg;
class tumbkinactor;

struct actorLook {
  bool noShadow = false, nospinner = false;
};

struct eggRules {
  /// The stat table of an egg type, nothing for a type that there is not. It stays where it is while the game runs.
  std::function<const eggBody*(const std::string& eggtype)> body;

  // The stat engine. `eggstat::clean` is the zone that the engine picks, or all four when a value is set.
  std::function<void(const std::shared_ptr<modelEgg>& egg)> add;
  /// Lets go of the egg and saves it; nothing for one that is not held.
  std::function<void(modelEgg& egg)> remove;
  /// The value with what waits to be settled; nothing when the engine does not hold the egg.
  std::function<std::optional<double>(const modelEgg& egg, eggstat stat)> getStat;
  std::function<void(modelEgg& egg, eggstat stat, double value)> setPoints;
  std::function<void(modelEgg& egg, eggstat stat, double delta, bool clampAtZero)> adjustPoints;

  /// A new figure of the egg for the screen.
  std::function<std::shared_ptr<tumbkinactor>(const std::shared_ptr<modelEgg>& egg, const actorLook& look)> actor;
};
eggRules& eggrules();
