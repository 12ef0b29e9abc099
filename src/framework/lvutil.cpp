#include "framework/lvutil.h"
#include <fmt/format.h>

namespace {

constexpr int maxSerializeDepth = 20;

bool readsAsNumber(const std::string& key) {
  if (key.find_first_of("0123456789") == std::string::npos) return false;
  char* end = nullptr;
  std::strtod(key.c_str(), &end);
  return *end == 0;
}

std::string inQuotes(std::string_view text) { return fmt::format("\"{}\"", text); }

std::string inner(const nlohmann::json& value, const serializeArgs& a, int depth) {
  if (depth >= maxSerializeDepth) return inQuotes(fmt::format("<reached max depth of {}>", maxSerializeDepth));
  if (value.is_string()) return inQuotes(value.get_ref<const std::string&>());
  if (!value.is_structured()) return value.is_null() ? "null" : textOf(value);
  bool named = false;
  std::string all;
  for (auto& [key, entry] : value.items()) {
    const bool name = value.is_object() && !readsAsNumber(key);
    named |= name;
    if (a.ignore.contains(key)) continue;
    if (!all.empty()) all += ',';
    if (name) all += inQuotes(key) + ':';
    all += a.skip.contains(key) ? inQuotes("<skipped>") : inner(entry, a, depth + 1);
  }
  return named ? '{' + all + '}' : '[' + all + ']';
}

}  // namespace

std::string numberText(double n) { return fmt::format("{:.14g}", n); }

std::string serialize(const nlohmann::json& value, const serializeArgs& a) {
  return value.is_number() ? inQuotes(textOf(value)) : inner(value, a, 0);
}

std::string textOf(const nlohmann::json& value) {
  if (value.is_null()) return "nil";
  if (value.is_boolean()) return textOf(value.get<bool>());
  if (value.is_number()) return numberText(value.get<double>());
  if (value.is_string()) return value.get<std::string>();
  return serialize(value);
}
std::string textOf(bool value) { return value ? "true" : "false"; }
std::string textOf(std::string_view value) { return std::string(value); }

std::string fillText(std::string_view format, const std::vector<std::string>& values) {
  std::string out;
  std::size_t next = 0;
  for (auto at = format.find("{}"); at != std::string_view::npos; at = format.find("{}")) {
    out += format.substr(0, at);
    out += next < values.size() ? values[next++] : "nil";
    format.remove_prefix(at + 2);
  }
  return out += format;
}

std::vector<std::string> split(std::string_view text, std::string_view separator, int most) {
  std::vector<std::string> pieces;
  for (auto at = text.find(separator); at != std::string_view::npos; at = text.find(separator)) {
    pieces.emplace_back(text.substr(0, at));
    if (std::ssize(pieces) == most) return pieces;
    text.remove_prefix(at + separator.size());
  }
  pieces.emplace_back(text);
  return pieces;
}

std::string formatSeconds(double seconds) {
  const double hours = std::floor(seconds / 3600);
  if (hours >= 100) return "99:99:99+";
  const auto whole = static_cast<long long>(std::floor(seconds));
  return fmt::format("{:02}:{:02}:{:02}", static_cast<int>(hours), whole / 60 % 60, whole % 60);
}
