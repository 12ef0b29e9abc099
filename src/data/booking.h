// Money and state are one step. Whatever the player earns, buys or uses up is booked at the moment of the tap, together
// with whatever says that it was; sounds, flying coins and popups come after, and may be cut off at any moment.
//   book([&] {
//     setLSItem("rateUsPaid", 1);
//     house->adjustCoins({.coins = B.rateUsReward});
//   });
// Wherever the program is ended, the next start finds all of a booking or nothing of it: in houses, eggs, the user and
// the session store. During a visit the player's own world is saved, never the visited one.
#pragma once
#include <functional>

/// Makes the changes and saves them. False when they did not reach the disk: they hold all the same, the player has
/// been told, and the game tries again. A booking inside another one is saved with that, and only the outer one can say
/// no.
bool book(const std::function<void()>& changes);
/// The same, but saved on the next frame: for many in a row that nobody waits for.
void bookSoon(const std::function<void()>& changes);
/// What has changed is saved on the next frame. Coins, items and tickets ask for it by themselves.
void saveSoon();
