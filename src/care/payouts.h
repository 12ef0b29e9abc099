// What flies out of the creature: coins to the house's counter, and icons to the meters. Coins are booked when they are
// due; the counter follows as they land.
#pragma once
#include "framework/layer.h"

class modelEgg;
class modelHouse;
struct evtEggAttributeChange;

/// An amount as fifteen coins at most, which add up to it: 37 is 13, 12 and 12.
std::vector<int> splitCoins(int amount);
/// Coins worth nothing that fly along to show a house's or a basket's bonus.
int showCoins(int coins, double factor);

class payouts : public life {
 public:
  struct Args {
    std::shared_ptr<modelEgg> egg;
    std::shared_ptr<modelHouse> house;
    std::shared_ptr<qvSpriteBase> from;
    std::shared_ptr<qv2DLayer> layer;
  };
  explicit payouts(Args a) : args(std::move(a)) {}

  void rewardCoin(int amount, bool fromMinigame);
  void payAhead(int earned);
  /// To be called when a minigame is over, even if it never came to its results.
  void endMinigame() { ahead = {}; }
  void emitIcons(const evtEggAttributeChange& e);
  /// The coins go straight to the counter, and all else that flies vanishes.
  void settle();
  std::vector<std::shared_ptr<qvParticleBase>> coinsInFlight() const;
  /// Somebody has set the counter to the house's coins: those in the air add nothing when they land.
  void allCounted() { unshown = 0; }

 protected:
  void onDestroy() override { ringUp(unshown); }

 private:
  emitterArgs fountain(const std::string& name, const std::string& particle) const;
  void emitCoins(int amount, std::int64_t paid);
  void onCoinDone(qvParticleBase& coin, bool immediate);
  void ringUp(std::int64_t coins);

  const Args args;
  /// What a minigame's round has been paid before its results, and what the house got for it.
  struct advance {
    int amount = 0;
    std::int64_t paid = 0;
  } ahead;
  std::int64_t unshown = 0;  // booked, and still in the air
  std::string source;        // of the latest coins
};
