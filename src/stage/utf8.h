// Whole characters in UTF-8 text.
#pragma once
#include <string>

namespace stage::utf8 {

inline bool inside(char c) { return (static_cast<unsigned char>(c) & 0xC0) == 0x80; }

/// Where the character after the one at `at` begins.
inline std::size_t next(const std::string& text, std::size_t at) {
  if (at < text.size()) ++at;
  while (at < text.size() && inside(text[at])) ++at;
  return at;
}

inline std::size_t previous(const std::string& text, std::size_t at) {
  if (at > 0) --at;
  while (at > 0 && inside(text[at])) --at;
  return at;
}

/// The beginning of a text, at most `bytes` long.
inline std::string cut(const std::string& text, std::size_t bytes) {
  if (text.size() <= bytes) return text;
  while (bytes > 0 && inside(text[bytes])) --bytes;
  return text.substr(0, bytes);
}

/// The number of the first character.
inline char32_t first(const std::string& text) {
  if (text.empty()) return 0;
  const auto head = static_cast<unsigned char>(text[0]);
  if (head < 0x80) return head;
  char32_t code = head & (head >= 0xF0 ? 0x07 : head >= 0xE0 ? 0x0F : 0x1F);
  for (std::size_t i = 1; i < next(text, 0); ++i) code = code << 6 | (static_cast<unsigned char>(text[i]) & 0x3F);
  return code;
}

}  // namespace stage::utf8
