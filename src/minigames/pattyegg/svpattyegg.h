// Patty egg: hands light up around the creature, and the player claps them in the same order.
#pragma once
#include "minigames/minigameroom.h"
#include "minigames/pattyegg/pattypads.h"

class valueField;

class svPattyEgg : public minigameRoom {
 public:
  explicit svPattyEgg(vGame& host);

  enum class states { idle, input, showingTap, timedOut, roundOver };
  states playState = states::idle;
  pattyGame game;
  bool tutorialMode;
  std::shared_ptr<pattyPads> pads;

  void update() override;
  void handleABK() override { showOutro(); }

 protected:
  void cutOff() override;
  void onDestroy() override;

 private:
  void startGame();
  void showSlidePopup(int turn);
  void setupRound();
  void showPattern(std::size_t step);
  void beginEntry();
  void awaitTap();
  void judge(pad p);
  void react(pad p);
  void rightTapShown();
  void turnWon();

  void updateTutorial();
  void updateHop();
  void updateStepClock();

  void showOutro();
  void showResults();
  void keepRecord();

  pattyRecord record;
  bool updated = false;                              // at least once
  bool running = false;                              // from the first card to the results
  std::int64_t stepTimeLeft = 0, lastTimestamp = 0;  // seconds of the wall clock
  double idleTime = 0;                               // seconds without a tap or a hint
  struct hopping {
    double velocity = 0, pull = 0;
  };
  std::optional<hopping> hop;

  std::shared_ptr<sprite> dancePlatform;
  std::shared_ptr<button> quitButton;
  std::shared_ptr<valueField> scoreBar;
  std::shared_ptr<group> card;  // while one crosses the screen
};
