// The names of an egg's stats and of its states.
#pragma once
#include <array>
#include <nlohmann/json.hpp>
#include <optional>

/// The first seven are kept with their bands, in the order in which changes are settled.
enum class eggstat { food, mood, clean1, clean2, clean3, clean4, energy, clean, hp };
inline constexpr int bandedStats = 7;

inline constexpr std::array<const char*, 9> eggstatNames = {"food",   "mood",   "clean1", "clean2", "clean3",
                                                            "clean4", "energy", "clean",  "hp"};
inline const char* nameOf(eggstat s) { return eggstatNames[static_cast<std::size_t>(s)]; }
/// "food", "clean3", "hp"; none for a name that is no stat.
inline std::optional<eggstat> statNamed(std::string_view name) {
  const auto it = std::find(eggstatNames.begin(), eggstatNames.end(), name);
  if (it == eggstatNames.end()) return {};
  return static_cast<eggstat>(it - eggstatNames.begin());
}
inline eggstat cleanZone(int zone) { return static_cast<eggstat>(static_cast<int>(eggstat::clean1) + zone - 1); }
inline bool isCleanZone(eggstat s) { return s >= eggstat::clean1 && s <= eggstat::clean4; }

enum class eggstate { idle, created, sleeping, hatchable, hatched, dead, buried };
NLOHMANN_JSON_SERIALIZE_ENUM(eggstate, {{eggstate::idle, "idle"},
                                        {eggstate::created, "created"},
                                        {eggstate::sleeping, "sleeping"},
                                        {eggstate::hatchable, "hatchable"},
                                        {eggstate::hatched, "hatched"},
                                        {eggstate::dead, "dead"},
                                        {eggstate::buried, "buried"}})

/// The personalities in the order of their numbers. Of equally strong traits the first one counts.
inline constexpr std::array<const char*, 6> lookupPerst = {"normal", "cute", "dark", "nerdy", "pretty", "athletic"};
