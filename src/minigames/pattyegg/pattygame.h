// The rules of patty egg, without a screen: a sequence of pads that grows by one each turn, and what repeating it
// earns.
#pragma once
#include "minigames/minigametuning.h"
#include "stage/clock.h"

struct pattyTuning {
  double peSlideInDuration, peSlideHoldDuration, peSlideOutDuration;       // ms: a card's way across the screen
  double peDelayStartHighlight, peHighlightDuration, peDelayNextDuration;  // ms: before the show, a pad lit, the gap
  int peTimePerStepDuration;                                               // whole seconds for each tap
  double peShowTapResultDuration, peShowEndResults;                        // ms: a right tap, a wrong one
  double peTutorialPromptDelay, peTutorialPromptMoveDuration;              // seconds until the hint; ms of each leg
  int peTutorialLastRound;
  double peJumpBaseImpulse, peJumpBaseGravity, peLeanImpulse;
  int pePointsPerMatch, peRoundBonusPerZone;
  double peEnergyPenalty;

  template <class F>
  void fields(F& f) {
    f("peSlideInDuration", peSlideInDuration);
    f("peSlideHoldDuration", peSlideHoldDuration);
    f("peSlideOutDuration", peSlideOutDuration);
    f("peDelayStartHighlight", peDelayStartHighlight);
    f("peHighlightDuration", peHighlightDuration);
    f("peDelayNextDuration", peDelayNextDuration);
    f("peTimePerStepDuration", peTimePerStepDuration);
    f("peShowTapResultDuration", peShowTapResultDuration);
    f("peShowEndResults", peShowEndResults);
    f("peTutorialPromptDelay", peTutorialPromptDelay);
    f("peTutorialPromptMoveDuration", peTutorialPromptMoveDuration);
    f("peTutorialLastRound", peTutorialLastRound);
    f("peJumpBaseImpulse", peJumpBaseImpulse);
    f("peJumpBaseGravity", peJumpBaseGravity);
    f("peLeanImpulse", peLeanImpulse);
    f("pePointsPerMatch", pePointsPerMatch);
    f("peRoundBonusPerZone", peRoundBonusPerZone);
    f("peEnergyPenalty", peEnergyPenalty);
  }
};
extern minigameTuning<pattyTuning> PE;

enum class pad { up = 1, left, center, right };
inline constexpr std::array allPads{pad::up, pad::left, pad::center, pad::right};

struct pattyGame {
  std::vector<pad> currentPattern;  // as long as the turn's number
  std::size_t tapped = 0;           // how much of it the player has repeated
  int cumulativeScore = 0;

  /// The turn before it counts as completed from now on.
  void beginTurn(stage::dice& dice);
  bool repeated() const { return tapped == currentPattern.size(); }
  pad expected() const { return currentPattern.at(tapped); }
  /// False for the wrong pad, which ends the game.
  bool tap(pad p);

  int currentLevel() const { return std::max(1, static_cast<int>(currentPattern.size())); }
  int turnsCompleted() const { return currentLevel() - 1; }
  int total() const { return cumulativeScore + PE.peRoundBonusPerZone * turnsCompleted(); }
};

/// The player's table "mgPattyEgg".
struct pattyRecord {
  int highScore = 0, roundsCompleted = 0;

  void count(const pattyGame& game);
  template <class F>
  void fields(F& f) {
    f("highScore", highScore);
    f("roundsCompleted", roundsCompleted);
  }
};

/// The points during play: with commas in every language.
std::string format_num(int points);
