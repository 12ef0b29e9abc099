// One round of egg balance as numbers: steering, gravity and wind lean the egg until it falls. It knows no screen.
#pragma once
#include "minigames/balance/balancewind.h"
#include "minigames/balance/steering.h"

class balanceRound {
 public:
  explicit balanceRound(const std::string& key);

  const std::string difficulty;
  const balanceDifficulty rules;
  balanceWind wind;
  carrying hand;                    // as in the last frame, its angle no more than full steering
  double lean = 0, lastForce = 0;   // degrees clockwise; the last frame's push in degrees a second
  double played = 0, distance = 0;  // ms; road units

  void step(double ms, carrying how, stage::dice& dice);

  bool fallen() const { return std::abs(lean) >= rules.egg.fall; }
  /// -1 to 1.
  double steeringRatio() const;
  double milesPerHour() const { return std::lerp(rules.minSpeed, rules.maxSpeed, hand.pace); }
  /// Road units a second.
  double walkingSpeed() const { return milesPerHour() * EB.yardsPerMile * EB.pixelsPerYard / 3600; }
  int minutes() const { return static_cast<int>(played / 60000); }
  int coins() const;

  /// The face that goes with the lean.
  std::string mood() const;
  /// Points by which the leaning egg rolls upwards.
  double lift() const { return rules.egg.posFactor * std::abs(lean) / (rules.egg.maxRotation / 2); }
  /// How far the walk sways and bobs what is carried.
  stage::point walkOffset() const;

 private:
  double force() const;
};

/// Minutes, seconds and tenths: "1:23:4".
std::string getStringForGameTime(double ms);
int wholeYards(double distance);
