// The care screen's lesson: meters, tickling and feeding (tgame.cpp), then the rooms, sleep and the hatching
// (tgamerooms.cpp). The mark "gametut" names the step at which a restart goes on. It ends in the backyard: tyard.h.
#pragma once
#include "data/eggstats.h"
#include "tutorial/lessons/tbase.h"

class mgSleep;
class mgTickle2;
class modelEgg;
class svNursery;
class vGame;

class tGame : public tBase {
 public:
  /// With `debug`, a bar of buttons leafs through the steps.
  tGame(vGame& host, bool debug);

  /// The step at which the lesson goes on, whatever the mark says.
  static std::string resumeAt(const std::string& mark);

 private:
  struct step {
    std::string name;
    void (tGame::*enter)() = nullptr;
    void (tGame::*test)() = nullptr;  // called on every frame
    std::string saved;                // where a restart goes on
    std::string room = "nursery";
    std::string tab;         // the drawer's only one; without it there is no drawer
    std::string door;        // the menu's only button; without it there is no menu
    std::string prev, next;  // for the developers' bar
  };
  static const std::vector<step>& steps();

  void onStart() override;
  void onQMark() override { run(state()); }
  void watch() override;

  void run(const std::string& name);
  void runAfter(double ms, const std::string& name);
  void setControls();
  void showDebug();

  void intro();
  void stats();
  void hpbar();
  void tickle1();
  void watchTickling();
  void tickle2();
  void feed1();
  void watchDrawer();
  void feed2();
  void watchFood();
  void feedDone();
  void feedOops();

  void navStart();
  void watchDoor();
  void bathStart();
  void bathContinue();
  void watchBath();
  void bathEnd();
  void readStart();
  void watchBook();
  void bookWasRead();
  void readEnd();
  void sleepStart();
  void watchRocking();
  void sleepContinue();
  void watchSleep();
  void sleepWake();
  void watchWaking();
  void sleepEnd();
  void hatchStart();
  void hatchContinue();
  void hatch();

  /// The step's words are those of the token and of the token with "Desc".
  static words about(const std::string& token) { return {token, token + "Desc"}; }
  void give(const std::string& item, int count);
  void setBelowBase(eggstat stat, double by);
  void pointAtDrawer();
  void zigzag(std::size_t leg, const std::shared_ptr<finger>& with);
  void hit(const std::string& text);
  void explainDoor(const std::string& token, const std::string& picture, std::optional<double> height = {},
                   std::function<void()> then = {});
  bool sleeps() const;
  bool timeToWake() const;
  mgTickle2& tickling() const;
  std::shared_ptr<svNursery> nursery() const;
  std::shared_ptr<mgSleep> rocking() const;

  vGame& host;
  const std::shared_ptr<modelEgg> egg;
  const bool debug;
  const step* at = nullptr;
  bool quiet = false;                // the food has been explained already
  int lasttr = 0;                    // praises in this run of tickling
  std::optional<double> lasttickle;  // when it stopped, on the game clock
  std::optional<double> sleeptime;   // when the egg was first seen asleep
  timer updatingDirts;
};
