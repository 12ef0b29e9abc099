// What the data room asks of rooms that stand higher. Each fills in its own when the game starts; what nobody has
// filled in is not there yet, and the game does without.
#pragma once
#include <functional>
#include <memory>

class modelHouse;

struct dataNeighbours {
  /// Moves a past haunting on and sets the timers of the next one.
  std::function<void(const std::shared_ptr<modelHouse>&)> setupHauntingTimer;
  /// The phantom egg can be adopted although nobody has unlocked it: a haunting runs, and this one egg is offered.
  std::function<bool()> phantomOnOffer;
};
dataNeighbours& neighbours();
