// Who made the game, and what it is built with: "H1:a heading", "P:a line". A line that is the key of a text
// shows that text.
#pragma once
#include <string>
#include <vector>

struct creditsLine {
  bool heading = false;
  std::string text;
  bool operator==(const creditsLine&) const = default;
};
/// Lines that do not have this form are left out.
std::vector<creditsLine> readCredits(const std::string& file);
