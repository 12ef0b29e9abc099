// Egg balance: the creature is carried along a road on a spoon or a wand, and the player keeps it from falling. The
// room leads through the pages, the choice of difficulty, the countdown, the round and its results.
#pragma once
#include "minigames/balance/balanceround.h"
#include "minigames/balance/dialogbalancepage.h"
#include "minigames/minigameroom.h"

class balanceReadouts;
class carriedEgg;
class countdown;
class developerReadouts;
class dialogEggBalanceEnd;
class scrollingBackground;

class svEggBalance : public minigameRoom {
 public:
  explicit svEggBalance(vGame& host);

  enum class states { tutorial, select, ready, playing, paused, falling, ended, over, leaving };
  states state = states::tutorial;
  std::optional<balanceRound> round;  // the running one, or the last

  void update() override;
  void handleABK() override;
  void notifyDialogClosing(dialogBase&) override;
  std::vector<std::shared_ptr<node>> notInPhoto() override;

 protected:
  void cutOff() override;
  void onDestroy() override;

 private:
  void showTutorial();
  void showPage(dialogBalancePage::pages page, std::function<void()> onClosed);
  void showDifficultySelectDialog();

  void startGame(const std::string& difficulty);
  void getReady();
  void destroyGetReady();
  void beginPlay();
  void play();
  void showReadouts();
  void fall();
  bool inRound() const;
  void endRound();
  void stopGame();
  void showEndGameDialog();
  void leaveResults(const std::string& key);

  void showGameUI();
  void hideGameUI();
  void addDeveloperTools();
  void togglePause();
  void reportMinutes();
  std::string mood() const;

  steering hand;
  std::shared_ptr<scrollingBackground> road;
  std::shared_ptr<carriedEgg> carried;
  std::shared_ptr<balanceReadouts> readouts;
  std::shared_ptr<group> gameui;  // the buttons of a running round
  std::shared_ptr<button> quitButton;
  std::shared_ptr<countdown> counting;
  std::shared_ptr<dialogEggBalanceEnd> results;
  const bool debug;
  std::shared_ptr<developerReadouts> developer;
  std::shared_ptr<label> pausedText;
};
