// Paying what the player has won or is given.
#pragma once
#include <memory>
#include "data/events/badges.h"

class modelHouse;

/// Tickets and life potions go to the player; coins and items to the house, if there is one; "none" is nothing. It is
/// called inside the booking that notes why, and the caller shows what was paid.
void payReward(const RewardEntry& reward, const std::shared_ptr<modelHouse>& house);
