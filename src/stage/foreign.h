// What comes from outside the game may be anything.
#pragma once
#include <nlohmann/json.hpp>
#include <string>

namespace stage {

/// Bytes of a text. After five years and 6,000 creatures a player's record has a third of that.
constexpr std::size_t longestForeign = 4 << 20;

/// A discarded value for a text that is no JSON, that is longer than any record, or that nests so deep that copying it
/// would exhaust the stack.
nlohmann::json parseForeign(const std::string& text, std::size_t longest = longestForeign);

}  // namespace stage
