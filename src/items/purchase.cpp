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

bool buyItem(ItemBase& item, int quantity) {
  const std::int64_t price = std::int64_t{item.def->cost} * quantity;
  if (item.def->priceless || quantity < 1 || !canAfford(price)) return false;
  const auto& now = APP->session;
  book([&] {
    now.house->adjustCoins({.coins = -price});
    item.adjustCount(quantity);
  });
  APP->AT("purchase",
          {{"house", now.house->coins}, {"user", now.user->coins}, {"item", item.id()}, {"count", quantity}});
  return true;
}
