// What the title and the shelf both offer: the switches for music and noises, and the game's pages outside.
#pragma once

enum class heard { music, sfx };
bool isOn(heard what);
void setOn(heard what, bool on);

/// The page on which the player's store lets them rate the game. False when a popup tells why it was not opened.
bool openRatePage();
bool openLikePage();
