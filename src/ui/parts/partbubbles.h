// Soap bubbles take the colour of what is washed off.
#pragma once
#include <functional>

/// How clean the egg is that is being washed, 0 to 1. The floor that knows the eggs sets it; without it bubbles are
/// white.
inline std::function<double()> bubbleCleanliness;
