// The heart on an egg's name banner, with the number of hearts that visitors have given it. At home it invites to the
// community; a visitor gives one with it, once.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include "ui/button.h"

class modelEgg;
class qv2DLayer;

class eggHeart : public button {
 public:
  struct Args {
    std::shared_ptr<modelEgg> egg;
    int basket = 0;                    // of a visited egg, counted through the three houses
    std::shared_ptr<qv2DLayer> layer;  // for the hearts that fly
    place at;
  };
  explicit eggHeart(const Args& a);

  void setHeartCount(long long count);
  /// One heart, or a burst of ten; without a place, anywhere on the screen.
  void heartParticles(std::optional<point> at = {}, bool burst = false);

 private:
  long long visitedCount() const;
  void pressed();
  void invite();
  void give();
  void shake();
  void answered(bool given);

  const Args heart;
  const point rest;
  const std::string heartedEggVar;  // by which the player's record knows a visited egg
  long long hearts = 0;
  std::shared_ptr<group> writing;
  moveHandle shaking;  // while a heart is on its way
};
