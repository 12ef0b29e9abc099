#include "stage/foreign.h"
#include <algorithm>

namespace stage {

using nlohmann::json;

constexpr int deepestRecord = 200;  // a record nests a few levels

/// How deep its lists and objects nest. In one pass: a parser that is asked at every level takes ever longer.
static int depthOf(const std::string& text) {
  int depth = 0, deepest = 0;
  bool quoted = false;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char c = text[i];
    if (quoted && c == '\\')
      ++i;
    else if (c == '"')
      quoted = !quoted;
    else if (!quoted && (c == '{' || c == '['))
      deepest = std::max(deepest, ++depth);
    else if (!quoted && (c == '}' || c == ']'))
      --depth;
  }
  return deepest;
}

json parseForeign(const std::string& text, std::size_t longest) {
  if (text.size() > longest || depthOf(text) > deepestRecord) return json(json::value_t::discarded);
  return json::parse(text, nullptr, false);
}

}  // namespace stage
