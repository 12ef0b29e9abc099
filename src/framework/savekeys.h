// The keys of the save files, and random identifiers. Each draws from dice of its own, so that none disturbs another.
#pragma once
#include <array>
#include <functional>
#include <string>
#include "stage/clock.h"

/// What one save file is enciphered with: `current` for all that is written today, the others for files of earlier
/// versions of the game.
struct saveKey {
  struct scrambler {
    std::array<int, 4> shifts{};
    int padding = 0;
    std::string key;
  };
  std::string file;  // derived from the file's name, never stored
  scrambler legacy;
  std::string current;
};

/// The same name and kind of model ("egg", "session", any other) give the same key on every run.
saveKey overeasy(const std::string& filename, const std::string& modelname);

enum class idSize { half, full };
/// 16 or 32 small letters and digits, made of the moment and of the device.
std::string generateRandomID(idSize size = idSize::full);

/// A new record id of letters, digits, "!", "_" and "-" that `inUse` does not know yet.
std::string makeRID(const std::function<bool(const std::string&)>& inUse, int length = 5);

/// 36 characters in the usual form of such identifiers.
std::string UUID(stage::dice& from);
