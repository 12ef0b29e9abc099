// What the minigames tell the rest of the game.
#pragma once
#include <string>

/// Progress that counts for a badge.
struct evtAchMinigame {
  std::string game;        // "eggbalance", "razizuvizav", "pattyegg"
  int completion = 0;      // whole minutes; 1 for a secret solved at the first guess; the turn just completed
  std::string difficulty;  // "easy", "medium", "hard"
};
