// The wind of egg balance: every few seconds it draws a new strength and direction, and it grows with the time played.
#pragma once
#include "minigames/balance/balancetuning.h"
#include "stage/clock.h"

class balanceWind {
 public:
  explicit balanceWind(const windSettings& s) : settings(s) {}

  double speed = 0;
  double direction = 0;  // 0 up to 360; 90 pushes to the right

  /// One frame, `played` ms into the round. The first one draws a wind.
  void step(double ms, double played, stage::dice& dice);
  void changeSoon() { untilChange = 0; }
  /// Begins to move towards this wind; its speed is `raw` times `growth`.
  void changeTo(double raw, double growth, double towards);
  /// Degrees a second by which it leans the egg.
  double push() const { return speed * std::sin(direction * stage::DEG2RAD); }
  /// The sound that a gust makes now; none in a light air.
  std::string gust() const;

 private:
  void changeWind(double played, stage::dice& dice);
  void moveSpeed(double share);
  void moveDirection(double share);

  windSettings settings;
  double untilChange = 0;
  double targetSpeed = 0, targetDirection = 0;
  double speedChange = 0, directionChange = 0;  // in `windChangeDuration`
};

/// From 0 up to 360.
double onCircle(double degrees);
