// The picture of one reward, standing by its middle: "coins", "ticket", "lifepotion", "tumbkin.egg.TYPE",
// "tumbkin.enchantedcastle" or the id of an item.
#pragma once
#include "framework/sprite.h"

class rewardicon : public qvSpriteBase {
 public:
  struct Args {
    std::string item;
    int quantity = 1;        // written from two on
    bool background = true;  // fitted into a container
    bool challenge = false;  // the container wears the bonus badge
    bool desaturate = false;
    place at;
  };
  explicit rewardicon(const Args& a);

  std::shared_ptr<node> bg;  // the container, if it has one
};

inline constexpr const char* REWARD_ICON_SHEET = "art/menus/referral/RewardsSpriteSheet.png";
/// Its frame in the sheets of rewards; 0 for an id that has none.
int rewardFrame(const std::string& id);
