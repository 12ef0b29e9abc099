// What the care screen asks of rooms that stand higher. Each fills in its own when the game starts; what nobody has
// filled in is not there yet, and the care screen does without.
#pragma once
#include <functional>
#include <memory>

class careTutorial;
class vGame;

struct careNeighbours {
  /// Starts the care tutorial at the player's saved step.
  std::function<std::shared_ptr<careTutorial>(vGame& host)> tutorial;
};
careNeighbours& careneighbours();

/// Whether the player is through this part of the first play: "gametut", "tutAll". Without a tutorial nobody waits.
bool tutorialDone(const char* part = "tutAll");
