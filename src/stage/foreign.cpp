#include "stage/foreign.h"

namespace stage {

using nlohmann::json;

constexpr int deepestRecord = 200;              // a record nests a few levels
constexpr std::size_t longestRecord = 8 << 20;  // bytes; in memory they become thirty times as many

json parseForeign(const std::string& text) {
  const json nothing(json::value_t::discarded);
  if (text.size() > longestRecord) return nothing;
  bool tooDeep = false;
  const auto watch = [&](int depth, json::parse_event_t, json&) { return !(tooDeep |= depth > deepestRecord); };
  json value = json::parse(text, watch, false);
  return tooDeep ? nothing : value;
}

}  // namespace stage
