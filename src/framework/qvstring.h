// Texts that several characters may part.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace qvUString {

/// What stands between the separators, each of which is one character; never an empty piece.
inline std::vector<std::string> split(std::string_view text, std::string_view separators = ":") {
  std::vector<std::string> pieces;
  for (std::size_t from = 0, end; (from = text.find_first_not_of(separators, from)) != text.npos; from = end) {
    end = std::min(text.find_first_of(separators, from), text.size());
    pieces.emplace_back(text.substr(from, end - from));
  }
  return pieces;
}

}  // namespace qvUString
