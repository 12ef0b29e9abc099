// The kinds of item, as bits that an item's `type` combines.
#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace DBTypes {

enum : unsigned {
  FOOD = 1 << 0,
  BOOKS = 1 << 1,
  SLEEP = 1 << 2,
  TOYS = 1 << 3,
  HYGENE = 1 << 4,
  MEDICINE = 1 << 5,
  TUTORIAL = 1 << 6,
  CLOTHES = 1 << 7,
  STICKER = 1 << 8,
  HAT = 1 << 9,
  HAIR = 1 << 10,
  EYEWEAR = 1 << 11,
  ONSIE = 1 << 12,
  EYES = 1 << 13,
  MOUTH = 1 << 14,
  ACC = 1 << 15,
  ALL = (1 << 16) - 1
};

/// The name at place n stands for the bit 1 << n. The first eight are also the names of the item tables.
inline constexpr std::array<std::string_view, 16> names = {
    "food",    "books", "sleep", "toys",    "hygene", "medicine", "tutorial", "clothes",
    "sticker", "hat",   "hair",  "eyewear", "onsie",  "eyes",     "mouth",    "acc"};

/// 0 for an unknown name.
constexpr unsigned named(std::string_view name) {
  for (std::size_t i = 0; i < names.size(); ++i)
    if (names[i] == name) return 1u << i;
  return 0;
}

/// The names of all bits that are set.
inline std::vector<std::string> getTypeNames(unsigned mask) {
  std::vector<std::string> set;
  for (auto name : names)
    if (mask & named(name)) set.emplace_back(name);
  return set;
}
/// The same as one text: "food, tutorial, ". Nothing in the game calls it.
inline std::string getTypeNamesAsText(unsigned mask) {
  std::string text;
  for (auto& name : getTypeNames(mask)) text += name + ", ";
  return text;
}

}  // namespace DBTypes
