/*
 * Keeps the loaders that tunings enter and runs them in that order.
 */
#include "minigames/minigametuning.h"

namespace {
std::vector<std::function<void()>>& loaders() {
  // Built on first use, because global tunings in other files enter themselves before `main`.
  static std::vector<std::function<void()>> all;
  return all;
}
}  // namespace

void enterMinigameTuning(std::function<void()> load) { loaders().push_back(std::move(load)); }

void loadMinigameTuning() {
  for (auto& load : loaders()) load();
}
