/*
 * Grows the pattern, scores the taps and keeps the best results.
 */
#include "minigames/pattyegg/pattygame.h"

minigameTuning<pattyTuning> PE("pattyegg");

void pattyGame::beginTurn(stage::dice& dice) {
  // The values of `pad` start at 1, and so does the throw.
  currentPattern.push_back(static_cast<pad>(dice.whole(1, allPads.size())));
  tapped = 0;
}

bool pattyGame::tap(pad p) {
  if (p != expected()) return false;
  ++tapped;
  cumulativeScore += PE.pePointsPerMatch;
  return true;
}

void pattyRecord::count(const pattyGame& game) {
  highScore = std::max(highScore, game.total());
  roundsCompleted = std::max(roundsCompleted, game.turnsCompleted());
}

std::string format_num(int points) {
  std::string text = std::to_string(points);
  // Works from the right: 1234567 becomes 1234,567 and then 1,234,567, while 999 stays as it is.
  for (std::size_t end = text.size(); end > 3; end -= 3) text.insert(end - 3, ",");
  return text;
}
