// The egg's dream. Sheep carry bags of sleep, bags of personality and bombs into the night sky, and the player cuts
// their ropes with swipes until the egg is rested. Its operations stand in svsleepminigame.cpp (the round and its
// ends), svsleepswipes.cpp (swipes and what they earn) and svsleeptutorial.cpp (the guided first cut).
#pragma once
#include <deque>
#include "framework/fields.h"
#include "minigames/minigameroom.h"
#include "minigames/sleep/dreamcombo.h"
#include "minigames/sleep/dreamwaves.h"

class dreamScenery;
class dreambindle;
class slicer;

class svSleepMinigame : public minigameRoom {
 public:
  explicit svSleepMinigame(vGame& host);

  enum state {
    STATE_TUTORIAL,
    STATE_GET_READY,
    STATE_PLAYING,
    STATE_QUIT,
    STATE_RESTED,
    STATE_BOMBED,
    STATE_TIMED_OUT
  };
  state playState = STATE_TUTORIAL;
  double restPoints = 0, personalityPoints = 0;      // paid in this round
  std::vector<std::shared_ptr<dreambindle>> bindle;  // the oldest first
  dreamWaves waves;
  std::shared_ptr<dreamScenery> smgbgui;

  void update() override;
  std::shared_ptr<dreambindle> addBindle(bindleStyle style);

 protected:
  void cutOff() override;
  void onDestroy() override;

 private:
  void addLayers();
  void addWalls(const box& window);
  void loadData();
  void saveData();
  bool ended() const { return playState > STATE_PLAYING; }
  bool timedOut() const;

  void showGetReady();
  void startPlay();
  void play();
  /// True when a sheep has got away with its load.
  bool updateBindles();

  void endGame(state how);
  void dropBomb();
  void explode();
  void settleBags();
  /// What the bomb takes back; 0 from the second call on.
  double takePenalty();
  void wakeEgg();
  void toBedroom();

  bool onTouch(const touch& t);
  void updateTouch();
  void endSwipe();
  void showCombo(point at);
  void comboTracker(const evtRopeSevered& e);
  void pointAdder(const evtParticlesReleased& e);

  void startTutorial();
  void updateTutorial();
  void showFinger(point sheep);
  void explainLoads();

  json persistent;
  std::shared_ptr<group> smgbotui, smgui, walls, popupGroup;
  std::shared_ptr<node> tutorialFinger;
  std::shared_ptr<button> quitButton;
  std::optional<double> playBegan, inactiveTimer;  // game clock
  double penalty = 0;

  std::shared_ptr<slicer> swipe;
  int swipingFinger = 0;
  dreamCombo combo;
  std::deque<double> pointsToBeAdded;  // each waits for a burst
};
