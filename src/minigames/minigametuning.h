// Each minigame keeps its values in a struct of its own, read at the start from assets/data/minigames/NAME.json:
//   extern minigameTuning<pattyTuning> PE;            // in its header
//   minigameTuning<pattyTuning> PE("pattyegg");       // PE.pePointsPerMatch
// Plays try values out with `set pattyeggTuning.pePointsPerMatch 5`.
#pragma once
#include "framework/fields.h"
#include "framework/inspector.h"

/// Reads the values of all minigames. Unit tests of bare rules call it themselves.
void loadMinigameTuning();
void enterMinigameTuning(std::function<void()> load);

template <class T>
struct minigameTuning : T {
  explicit minigameTuning(const std::string& name) : T{} {
    const std::string file = "data/minigames/" + name + ".json";
    enterMinigameTuning([this, file] { values() = readData<T>(file); });
    inspector::offer(
        name + "Tuning", [this] { return fieldWriter::write(values()); },
        [this, file](const inspector::path& where, const json& value) {
          json tree = fieldWriter::write(values());
          inspector::put(tree, where, value);
          fieldReader::read(tree, values(), file);
        });
  }
  T& values() { return *this; }
};
