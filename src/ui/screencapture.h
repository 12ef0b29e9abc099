// Takes a photo for the player: what the screen shows, as a tilted print on a postcard. In a seasonal photo the egg
// stands in the scenery of the season instead of its room. The photo goes to the player's pictures folder.
//   captureScreen({.theme = "seasonal", .game = {.actor = egg->ui, .eui = egg->eui, .oax = oax, .oay = oay,
//                  .rooms = {bg, fg}}, .hide = {APP->coind->ui}});
#pragma once
#include <memory>
#include <string>
#include <vector>
#include "stage/node.h"

struct photoHost {
  std::shared_ptr<stage::node> actor;  // the creature, and the part of it that rocks
  std::shared_ptr<stage::node> eui;
  double oax = 0, oay = 0;                          // where it is at home
  std::vector<std::shared_ptr<stage::node>> rooms;  // background and foreground
};

struct captureArgs {
  std::string theme = "default";  // "seasonal": that of today
  photoHost game;
  std::vector<std::shared_ptr<stage::node>> hide;  // what has no place in any photo
  bool showPrompt = true;                          // tells the player afterwards where the photo is
};

/// The photo covers the screen for a while and takes every touch. It posts evtPhotoTaken.
std::shared_ptr<stage::node> captureScreen(const captureArgs& a = {});

/// "fall", "winter", "spring", "summer" or "valentine".
std::string getSeasonalTheme();
/// The picture of a camera that takes such photos. Only the gallery shows it.
std::string getCameraIcon(const std::string& theme = "default");
