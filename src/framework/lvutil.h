// Text of any value, for messages.
#pragma once
#include <concepts>
#include <cstdio>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>
#include "stage/report.h"

/// 14 significant digits at most; a whole number carries no decimal point.
std::string numberText(double n);

struct serializeArgs {
  std::set<std::string> ignore;  // entries left out
  std::set<std::string> skip;    // entries whose values stand as "<skipped>"
};
std::string serialize(const nlohmann::json& value, const serializeArgs& a = {});

std::string textOf(const nlohmann::json& value);
std::string textOf(bool value);
std::string textOf(std::string_view value);
template <class T>
requires std::integral<T> || std::floating_point<T> std::string textOf(T value) {
  return numberText(static_cast<double>(value));
}
inline std::string textOf(const char* value) { return textOf(std::string_view(value)); }
inline std::string textOf(const std::string& value) { return value; }

std::string fillText(std::string_view format, const std::vector<std::string>& values);
/// Each "{}" of the format takes the next value; without one left it reads "nil".
template <class... A>
std::string prints(std::string_view format, const A&... values) {
  return fillText(format, {textOf(values)...});
}

/// The same to the terminal, as a line of its own, whatever the log's level.
template <class... A>
void printo(std::string_view format, const A&... values) {
  std::puts(stage::forTerminal(prints(format, values...)).c_str());
}

/// The pieces between the separators. With `most` above 0, the first pieces only.
std::vector<std::string> split(std::string_view text, std::string_view separator, int most = 0);
/// 01:06:40. Nothing in the game calls it.
std::string formatSeconds(double seconds);
