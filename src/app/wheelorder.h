// The first places on the neighbourhood's wheel, as `APP->session.houseidx` counts them.
#pragma once
#include <array>

namespace wheelOrder {
inline constexpr int castle = 1, standard = 2, haunted = 3, station = 4;
/// The types of the houses that stand on the first three.
inline constexpr std::array houses{"enchanted", "standard", "haunted"};
}  // namespace wheelOrder
