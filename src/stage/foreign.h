// What comes from outside the game may be anything.
#pragma once
#include <nlohmann/json.hpp>
#include <string>

namespace stage {

/// A discarded value for a text that is no JSON, that is far longer than any record, or that nests so deep that copying
/// it would exhaust the stack.
nlohmann::json parseForeign(const std::string& text);

}  // namespace stage
