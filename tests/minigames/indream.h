// The dream game of a tired egg at the moment when play begins, and a finger.
#pragma once
#include "../care/oncarescreen.h"
#include "minigames/sleep/dreambindle.h"
#include "minigames/sleep/sleeptuning.h"
#include "minigames/sleep/svsleepminigame.h"

struct inDream : onCareScreen {
  static constexpr double tired = 2000;
  std::shared_ptr<svSleepMinigame> room;

  void fallAsleep() {
    user().setDataTable("Sleepmg", {{"tutorialCompleted", 1}});
    egg->setRaw(eggstat::energy, tired);
    view->gotoRoom("sleepmg", {.immediate = true});
    egg->sleepupdate += 3600;  // sleep alone gives nothing meanwhile
    room = std::dynamic_pointer_cast<svSleepMinigame>(view->sv);
    while (room->playState == svSleepMinigame::STATE_GET_READY) stage::step();
  }
  double gained() const { return egg->stat(eggstat::energy) - tired; }

  /// In points a second. The finger is lifted as soon as it is there.
  void swipe(point from, point to, double speed) {
    const int frames = static_cast<int>(std::ceil((to - from).length() / speed * framesPerSecond));
    fingers::press(0, from);
    for (int i = 1; i <= frames; ++i) {
      stage::step();
      fingers::moveTo(0, from + (to - from) * (static_cast<double>(i) / frames));
    }
    fingers::lift(0);
    pass(100);
  }
};
