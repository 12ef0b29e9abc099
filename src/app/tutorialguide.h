// The tutorial as the screens see it: `APP->tutorial`. Without one, as in most tests, the player knows the game.
#pragma once
#include <string>
#include "app/app.h"

class tutorialGuide {
 public:
  virtual ~tutorialGuide() = default;

  /// Whether a new player is still being led from screen to screen.
  virtual bool firstPlay() const = 0;
  /// In the first play a screen that has started hands itself over. Its lesson sets its switches, and ends with it.
  virtual void lead(qvViewBase& screen) = 0;

  // Of the lesson that runs; without one they do nothing.
  /// "sleepStart", "sleepContinue" …
  virtual std::string step() const = 0;
  /// The player has begun to do what it asks.
  virtual void clearDialog() = 0;
  /// And has done it.
  virtual void finished() = 0;
};

inline bool inFirstPlay() { return APP->tutorial && APP->tutorial->firstPlay(); }
