// The rules of razizuvizav, without a screen: the secret, the pins that a guess gets, what a solved secret pays, and
// the player's record.
#pragma once
#include "minigames/minigametuning.h"
#include "stage/clock.h"

/// An object for each slot; they are numbered from 1.
using code = std::vector<int>;

struct difficultyRow {
  std::string name;  // "Easy", "Medium", "Hard"
  int slots = 0, objects = 0, attempts = 0;
  int duplicates = 0;       // 1: the secret may repeat an object
  std::vector<int> payout;  // for 1, 2, 3 … guesses; the last one also for more

  /// "easy", "medium", "hard"
  std::string key() const;
  int payoutFor(int guesses) const;
};

struct prizeRow {
  std::string name;  // "coins", or the item that the personality's object with this row's number shows
  int weight = 1, value = 0;

  bool isCoins() const { return name == "coins"; }
  template <class F>
  void fields(F& f) {
    f("name", name);
    f("weight", weight);
    f.maybe("value", value);
  }
};

struct codeTuning {
  std::array<difficultyRow, 3> difficulties{{{"Easy"}, {"Medium"}, {"Hard"}}};
  std::map<std::string, std::vector<prizeRow>> emRewardTable;  // by personality
  double emEnergyPenalty = 0;
  double emExcitedDuration = 0, emConcentratingDuration = 0, emSecretSlideDuration = 0, emShowResultDuration = 0;  // ms

  template <class F>
  void fields(F& f) {
    for (auto& row : difficulties) {
      const auto field = [&](const char* what, auto& value) { f(("em" + row.name + what).c_str(), value); };
      field("Slots", row.slots);
      field("Objects", row.objects);
      field("Attempts", row.attempts);
      field("Dupes", row.duplicates);
      field("Payout", row.payout);
    }
    f("emRewardTable", emRewardTable);
    f("emEnergyPenalty", emEnergyPenalty);
    f("emExcitedDuration", emExcitedDuration);
    f("emConcentratingDuration", emConcentratingDuration);
    f("emSecretSlideDuration", emSecretSlideDuration);
    f("emShowResultDuration", emShowResultDuration);
  }
};
extern minigameTuning<codeTuning> EM;

code drawSecret(const difficultyRow& row, stage::dice& dice);
/// For the tutorial: a secret of which this guess has the first slot right, and never all.
code rigSecret(code secret, const code& guess, int objects);

struct pins {
  int exact = 0, misplaced = 0;
  bool operator==(const pins&) const = default;
};
pins scoreGuess(const code& secret, const code& guess);

/// The player's table "mgRazizuvizav".
struct codeRecord {
  struct tally {
    int gamesCompleted = 0, fewestGuesses = 0;
    template <class F>
    void fields(F& f) {
      f("gamesCompleted", gamesCompleted);
      f("fewestGuesses", fewestGuesses);
    }
  };
  int tutorialCompleted = 0;
  std::vector<tally> stats;  // by difficulty

  /// What the table lacks is as for a new player.
  static codeRecord from(json table);
  void countSolved(std::size_t difficulty, int guesses);
  template <class F>
  void fields(F& f) {
    f("tutorialCompleted", tutorialCompleted);
    f("stats", stats);
  }
};
