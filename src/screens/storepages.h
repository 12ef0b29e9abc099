// The game's pages outside, which the title and the shelf both offer.
#pragma once

/// The page on which the player's store lets them rate the game. False when a popup tells why it was not opened.
bool openRatePage();
bool openLikePage();
