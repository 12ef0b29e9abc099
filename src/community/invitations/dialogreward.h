// A tier of the invitations' rewards as a full dialog. The meter uses popups; only the gallery shows this.
#pragma once
#include "app/tuning/community.h"
#include "ui/dialog.h"

class dialogReward : public dialogBase {
 public:
  struct Args {
    rewardTier tier{.coins = 25};
  };
  explicit dialogReward(const Args& a);

 private:
  void addPicture(const rewardTier& tier, bool paid, double from, double to);
};
