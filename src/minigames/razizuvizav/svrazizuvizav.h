// Razizuvizav: the creature thinks of a row of objects, and the player has some guesses to find it.
#pragma once
#include "minigames/minigameroom.h"
#include "minigames/razizuvizav/codedesk.h"

class codeHistory;
class dialogMinigameEnd;

class svRazizuvizav : public minigameRoom {
 public:
  explicit svRazizuvizav(vGame& host);

  enum class states { idle, tutorialPage, tutorialPause, difficultySelect, intro, input, checking, outro };
  states playState = states::idle;
  code currentPattern;  // the secret
  int attempts = 0;     // guesses made in this turn
  pins lastPins;
  std::shared_ptr<codeDesk> desk;

  void handleABK() override { quit(); }
  void notifyDialogClosing(dialogBase& dialog) override;

 protected:
  void cutOff() override;
  void onDestroy() override;

 private:
  void startGame();
  void startTutorial(int page);
  void tutorialPageRead(int page);
  void startDifficultySelect();
  void setDifficulty(const std::string& key);
  void setupRound();
  void setupConcentrating();
  void startRound();
  void submitGuess();
  void showResult(const code& guess);

  void quit();
  void bookWin();
  void showOutro();
  void reportResult() const;
  void fillResults(dialogMinigameEnd& dialog) const;

  const difficultyRow& row() const { return EM.difficulties.at(difficulty); }
  bool tutorialMode() const { return persistent.tutorialCompleted == 0; }
  bool solved() const { return lastPins.exact == row().slots; }

  struct winnings {
    int payout = 0;
    prizeRow prize;
    int picture = 0;  // the object that shows an item
  };
  int coinsWon() const { return won ? won->payout + won->prize.value : 0; }

  const objectSheet objects;  // of the egg's strongest trait when the room opened
  const double scaleBefore;
  codeRecord persistent;
  std::size_t difficulty = 0;
  std::optional<winnings> won;  // once it has been booked

  std::shared_ptr<codeHistory> history;
  std::shared_ptr<group> thoughts;
  std::shared_ptr<image> eggChair;
  std::shared_ptr<button> quitButton;
  std::weak_ptr<dialogBase> difficultyDialog;
};
