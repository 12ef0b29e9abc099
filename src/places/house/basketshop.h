// Buying a basket. The more a house has, the dearer is the next, whichever it is.
#pragma once
#include <functional>
#include <memory>

class modelHouse;

/// Shows the price, and books the basket when the player pays it from the house's coins and the purse.
void buyBasket(const std::shared_ptr<modelHouse>& house, int index, std::function<void()> onBought);
