// The kinds of save file that the game has written over the years, as bytes: all are read, the newest is written.
#pragma once
#include <optional>
#include <string>
#include "framework/savekeys.h"

enum class saveFormat { unknown, f1, f2, f3, f4 };

struct openedSave {
  saveFormat format = saveFormat::unknown;
  std::optional<int> version;       // of the header, which only the newer two kinds have
  std::optional<std::string> text;  // nothing when the file is damaged or has another key
};

openedSave openSave(const std::string& bytes, const saveKey& key);
std::string sealSave(const std::string& text, const saveKey& key, int version);

/// Moves each ASCII letter 13 places on; twice gives back the text.
std::string r2d2(std::string text);
