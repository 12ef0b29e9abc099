// The care tutorial as the care screen and its rooms see it. It ends with the screen.
#pragma once
#include <string>
#include "stage/life.h"

class careTutorial : public stage::life {
 public:
  /// The step that the player is at: "sleepStart", "sleepContinue" …
  virtual std::string state() const = 0;
};
