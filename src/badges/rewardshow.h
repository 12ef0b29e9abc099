// The celebration of collected rewards, in front of whatever is on screen. They have been paid before it begins.
// Collections that follow each other quickly are shown one after the other.
#pragma once
#include <deque>
#include "data/events/badges.h"
#include "stage/node.h"

class rewardShow : public stage::life {
 public:
  rewardShow();
  /// Drops all collections that wait but the newest.
  void keepNewest();

 protected:
  void onDestroy() override;

 private:
  void queueRewardsCollected(const taskRewards& e);
  void playNextCollectRewardAnimation();
  std::deque<taskRewards> rewardsCollected;  // the first one is playing
  std::shared_ptr<stage::group> scene;
};
