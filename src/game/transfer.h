// What a player takes along to the companion app: coins and charms by the levels of the badges.
#pragma once
#include <functional>
#include <string>

struct transferTier {
  int points = 0;  // from so many on
  int coins = 0, charms = 0;
  template <class F>
  void fields(F& f) {
    f("points", points);
    f("coins", coins);
    f("charms", charms);
  }
};

/// 1 to 5. `activeTask` tells which task of a badge is under way, counted from 1; those before it are done.
int tierForBadges(const std::function<int(const std::string& badge)>& activeTask);
const transferTier& getRewardsFromTier(int tier);
