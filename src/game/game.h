// Starts the whole game: folders, data tables, the window and the application object with its services in their order.
#pragma once
#include <filesystem>
#include <string>
#include "framework/application.h"

struct gameOptions {
  std::filesystem::path assets;   // pictures, sounds, data
  std::filesystem::path data;     // saves and photos; empty = the user's own folders
  std::filesystem::path cloud;    // where the offline stand-in keeps cloud saves; empty = beside the saves
  std::string language, country;  // empty = the desktop's
  std::string device = "android";
  std::string notification;  // the one that launched the game, as JSON
  int width = 960, height = 640;
  bool bySight = false;   // the window is larger on a denser screen
  bool gallery = false;   // opens the gallery of widgets instead of the title
  int env = 0;            // 0 production, 1 beta, 2 development, 3 debug
  bool tutorial = false;  // lessons and hints, which players always have; tests mostly do without
  bool netdebug = false, microdebug = false;
  std::vector<splashView> splash;  // shown before the title; the game has none
};

/// False, after saying why, when the game can't start.
bool startGame(const gameOptions& options);
/// Says why the game does not run, on the terminal and in a small window: the text of `token`, and the reason below it.
void tellTrouble(const std::string& token, const std::string& reason);
/// Saves everything and ends what `startGame` began.
void endGame();
