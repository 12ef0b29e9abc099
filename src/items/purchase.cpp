#include "items/purchase.h"
#include "app/app.h"
#include "data/booking.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "items/itembase.h"

bool canAfford(std::int64_t price) {
  const auto& now = APP->session;
  return now.house && now.user && now.house->coins + now.user->coins >= price;
}

bool buy(const purchase& p) {
  if (!canAfford(p.price)) return false;
  modelHouse& house = *APP->session.house;
  modelUser& user = *APP->session.user;
  const auto before = std::pair(house.coins, user.coins);
  const auto trade = [&] {
    p.bring();
    house.adjustCoins({.coins = -p.price});
  };
  if (!p.takeBack) {
    book(trade);
  } else if (!bookAndWait(trade)) {
    std::tie(house.coins, user.coins) = before;
    p.takeBack();
    house.showCoins();
    user.showCoins();
    return false;
  }
  APP->AT("purchase", {{"house", house.coins}, {"user", user.coins}, {"item", p.name}, {"count", p.count}});
  return true;
}

bool buyItem(ItemBase& item, int quantity) {
  if (item.def->priceless || quantity < 1) return false;
  const auto stock = [&] { item.adjustCount(quantity); };
  return buy({.price = std::int64_t{item.def->cost} * quantity, .name = item.id(), .count = quantity, .bring = stock});
}
