// Gifts to the player's own purse. They are booked at once, and rung up when the player looks.
#pragma once
#include <functional>

/// Pays the coins, in one step with whatever `mark` notes about it.
void bookGift(int coins, const std::function<void()>& mark);
/// Only the sound and the show of a gift that has been booked.
void ringUpGift(int coins, double delay);
