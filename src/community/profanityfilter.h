// Keeps rude words out of the names that travel between players. The words stand in assets/data/badwords.json.
#pragma once
#include <optional>
#include <string>

/// Bytes counted from 1, both included.
struct foundWord {
  std::size_t start = 0, end = 0;
};
/// Finds a rude word in a text; of several, the one that stands first in the list.
std::optional<foundWord> checkWord(const std::string& text);
/// Stars stand for all of each word but its first letter.
std::string censorWord(std::string text);

/// In small letters; only A to Z change.
std::string lowered(std::string text);
