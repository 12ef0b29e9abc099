// The tutorial as the screens see it: `APP->tutorial`. Without one, as in most tests, the player knows the game.
#pragma once
#include <string>
#include "app/app.h"

class tutorialGuide {
 public:
  virtual ~tutorialGuide() = default;

  /// Whether a new player is still being led from screen to screen.
  virtual bool firstPlay() const = 0;
  /// Each screen calls this when it has started in the first play. Its lesson begins, and ends with the screen.
  virtual void lead(qvViewBase& screen) = 0;

  // For the lesson that runs; without one they do nothing.
  /// What the lesson asks for just now: "sleepStart", "sleepContinue" …
  virtual std::string step() const = 0;
  /// The player has begun to do it: the lesson's popup goes.
  virtual void clearDialog() = 0;
  /// The player has done it.
  virtual void finished() = 0;
};

inline bool inFirstPlay() { return APP->tutorial && APP->tutorial->firstPlay(); }
