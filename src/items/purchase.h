// Buying items: the house that the player is in pays, and the piggy bank what is missing.
#pragma once
#include <cstdint>

class ItemBase;

inline constexpr int mostAtOnce = 99;

bool canAfford(std::int64_t price);
/// Pays, stocks and saves in one step. False, with nothing changed, when it is not for sale or the coins fall short.
bool buyItem(ItemBase& item, int quantity);
