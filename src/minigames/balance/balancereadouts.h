// What the player reads during egg balance: the stopwatch with time and distance, the speed gauge and the wind vane.
#pragma once
#include "minigames/balance/mgebspeedindicator.h"
#include "minigames/balance/windvane.h"
#include "stage/label.h"

class balanceRound;

class balanceReadouts : public group {
 public:
  explicit balanceReadouts(const Args& a);

  /// They keep what they show until they are told again.
  void show(const balanceRound& round);

  std::shared_ptr<mgebSpeedIndicator> gauge;
  std::shared_ptr<windVane> vane;

 private:
  std::shared_ptr<label> time, distance;
  double shownTime = 0;
};
