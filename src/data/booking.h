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

/// Makes the changes and begins to save them, while the game runs on. When the disk doesn't take them, they hold all
/// the same, the player is told, and the game tries again.
void book(const std::function<void()>& changes);
/// The same, and waits. False when the changes did not reach the disk: for who would rather take them back. A booking
/// inside another one is saved with that, and only the outer one can say no.
bool bookAndWait(const std::function<void()>& changes);
/// The same as `book`, but saved on the next frame: for many in a row.
void bookSoon(const std::function<void()>& changes);
/// What has changed is saved on the next frame. Coins, items and tickets ask for it by themselves.
void saveSoon();
