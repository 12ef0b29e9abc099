// How the hearts that an egg has got are written, and how the player's own are remembered.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>

struct heartLook {
  std::string number, unit;  // "1.2" and the token of its unit, if it has one
  double scale = 1;          // the heart grows with the count
};
heartLook heartLookOf(long long hearts);

/// The part of a text's token that says how famous an egg is: "10", "100", "1K" … "100MIL".
std::string fameOf(long long hearts);

/// Enters an egg among those that the player has hearted. The oldest of 1024 makes room.
void rememberHeart(nlohmann::json& heartedEggs, const std::string& egg);
