// Money and state are one step. Whatever the player earns, buys or uses up is booked at the moment of the tap, together
// with whatever says that it was; sounds, flying coins and popups come after, and may be cut off at any moment.
//   book([&] {
//     setLSItem("rateUsPaid", 1);
//     house->adjustCoins({.coins = B.rateUsReward});
//   });
#pragma once
#include <functional>

/// Makes the changes and saves them. A booking inside another one is saved with that.
void book(const std::function<void()>& changes);
