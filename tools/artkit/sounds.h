// Turns the sound recipes (assets/sound/README.md tells their form) into the OGG files that the game plays.
#pragma once
#include <filesystem>

namespace artkit {

/// Makes out/sound/NAME.ogg for every recipe in source/sound that changed since its last making.
/// A recipe that fails is named on standard error; the others are made all the same.
bool buildSounds(const std::filesystem::path& source, const std::filesystem::path& out);

}  // namespace artkit
