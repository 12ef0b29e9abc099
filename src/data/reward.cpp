#include "data/reward.h"
#include "app/app.h"
#include "data/eggmanager.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"

void payReward(const RewardEntry& reward, const std::shared_ptr<modelHouse>& house) {
  modelUser& user = *APP->manager->currentuser;
  if (reward.item == "ticket") return user.giveTickets(reward.count());
  if (reward.item == "lifepotion") {
    user.lifePotions += reward.count();
    return;
  }
  if (!house || reward.item == "none") return;
  if (reward.item == "coins")
    house->adjustCoins({.coins = reward.count(), .noevent = true});
  else
    house->adjustItem(reward.item, {.count = reward.count()});
}
