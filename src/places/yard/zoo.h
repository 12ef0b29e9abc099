// The way back from the zoo, for a house that has room again.
#pragma once
#include <functional>
#include <memory>
#include <string>

class modelHouse;

/// Asks whether up to a yard's worth of the house's creatures shall come back, one less when a newcomer needs a place
/// too, and lets the player choose when more are waiting. `then` is called once they are in their yards, or the player
/// has said no. False when nobody waits, or there is too little room.
bool offerBringBack(const std::shared_ptr<modelHouse>& house, bool withNewcomer, std::function<void()> then);
