// Prints a record with all that is in it, for developers. Nothing in the game calls it.
#pragma once
#include <iostream>
#include <nlohmann/json.hpp>

/// An inner record stands below its key, two places further in.
inline void tprint(const nlohmann::json& table, int indent = 0, std::ostream& out = std::cout) {
  for (auto& [key, value] : table.items()) {
    out << std::string(static_cast<std::size_t>(indent), ' ') << key;
    if (value.is_structured()) {
      out << "\t:\n";
      tprint(value, indent + 2, out);
    } else {
      out << '=' << value << '\n';
    }
  }
}
