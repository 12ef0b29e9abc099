// Buying: the house that the player is in pays, and the piggy bank what is missing.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

class ItemBase;

inline constexpr int mostAtOnce = 99;

bool canAfford(std::int64_t price);

struct purchase {
  std::int64_t price = 0;
  std::string name;  // under which it is reported
  int count = 1;
  std::function<void()> bring;     // makes what is bought the player's
  std::function<void()> takeBack;  // when the step can't be saved; without it the purchase holds all the same
};
/// Brings, pays and saves in one step. False, with nothing changed, when the coins fall short or it was taken back.
bool buy(const purchase& p);
/// Also false when the item is not for sale.
bool buyItem(ItemBase& item, int quantity);
