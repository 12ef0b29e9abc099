// The wooden bar that fills as invitations are accepted. A tier is paid in the step in which the saved fill passes its
// marker, so it is paid once; the popups that tell of it wait until the bar is still.
#pragma once
#include <vector>
#include "stage/node.h"

class popup;
struct rewardTier;

class RewardMeter : public stage::group {
 public:
  explicit RewardMeter(const Args& a);

  /// To be called when the screen has arrived: until then the meter stands still.
  void onTransitionInDone();
  bool isAnimating() const;

  /// The length of the fill, and the way back. The markers are evenly spaced, whatever they stand for.
  double inviteNumToPixel(double invites) const;
  double pixelToInviteNum(double length) const;  // nothing in the game calls it

 private:
  struct prize {
    std::shared_ptr<group> at, reached, locked;
  };
  void addPrize(const rewardTier& tier, double atX);
  void update();
  void advance();
  void setProgress(double progress);
  void unlockReward(std::size_t tier);
  void celebrate(std::size_t tier);
  void tellNext();
  void openRewardDialog(const rewardTier& tier);
  bool telling() const;

  stage::box inner;
  std::vector<stage::point> marks;  // at x accepted invitations the fill is y long
  std::shared_ptr<group> filling, spinners;
  std::vector<prize> prizes;
  std::weak_ptr<popup> rewardDialog;
  double stillFor = 0;  // ms
  bool expandPlayed = false;
};

/// "art/menus/referral/NAME.png"
std::string referralArt(const std::string& name);

/// Whether a tier is reached, and its text. A tier of 0 invites stands for the coins that every guest brings.
bool isReached(const rewardTier& tier);
std::string rewardText(const rewardTier& tier);

/// A heap of coins with a sum on it.
std::shared_ptr<stage::group> addCoinHeap(stage::group& to, int coins, double fontSize, double outline);
