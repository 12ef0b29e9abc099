// The stage as a whole: it opens, runs its frames on one clock, is suspended and resumed, and closes.
#pragma once
#include <functional>
#include <string>
#include "stage/screen.h"

namespace stage {

/// System events, posted on the application's bus.
struct applicationStart {};
struct applicationSuspend {};
struct applicationResume {};
struct applicationExit {};
struct windowResized {};
/// The player turned to another window, and back to this one.
struct windowLeft {};
struct windowEntered {};

struct keyEvent {
  std::string name;  // "back" for Esc, else the desktop's name of the key, in small letters
  bool down = true;
  bool control = false;
  bool taken = false;     // a listener that used the key says so
  bool repeated = false;  // it is held down
};
struct typedText {
  std::string text;
};
/// Posted before a keyEvent to what lies above the game, text fields and alerts. A key taken here goes no further.
struct keyAbove : keyEvent {};

/// The device's gravity vector, 10 times a second or as often as was asked for.
struct accelerometer {
  double xGravity = -1, yGravity = 0, zGravity = 0;
  bool isShake = false;
};

/// As if they came from the keyboard.
void pressKey(keyEvent k);
void typeText(const std::string& text);

namespace tilt {
void setFrequency(int perSecond);
/// Degrees: `across` is to the left or right, `along` towards the player or away.
void lean(double across, double along = 0);
void shake();
}  // namespace tilt

bool open(const screen::windowArgs& window);
/// Runs until the game quits. Frames come 30 a second; a slow machine skips drawing, not frames.
void run();
/// One frame of the game, without drawing.
void step();
/// Everything stands still until `resume`.
void suspend();
void resume();
bool suspended();
/// The game ends after this frame: it is suspended first, so that everything is saved.
void quit();
bool quitting();
/// Ends everything on the stage and closes the window.
void close();

/// Work of the stage's services, once a second, also while the game is suspended.
void everySecond(std::function<void()> f);

}  // namespace stage
