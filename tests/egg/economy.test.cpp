// What docs/economy.md promises. ECONOMY=1 prints its tables.
#include <cstdio>
#include <cstdlib>
#include "carer.h"
#include "data/critterdata.h"
#include "data/dbtable.h"
#include "data/housedata.h"
#include "data/itemdef.h"

namespace {

/// The cheapest mix of potions that takes away so many hours.
int potionsFor(int hours) {
  std::vector<int> cheapest{0};
  for (int h = 1; h <= hours; ++h) {
    int best = std::numeric_limits<int>::max();
    for (auto& potion : itemRows("medicine")) {
      if (!potion->hatchTime) continue;
      const int left = std::max(0, h + static_cast<int>(*potion->hatchTime / hour));
      best = std::min(best, cheapest[static_cast<std::size_t>(left)] + static_cast<int>(potion->cost));
    }
    cheapest.push_back(best);
  }
  return cheapest.back();
}

struct offer {
  std::string type;
  double price, hours, earned, spent, reward;
};

/// Wants one egg of each type, the cheaper first, and keeps the other baskets warm with normal ones while saving up.
struct collector {
  std::vector<offer> shop;
  double coins, factor;
  static constexpr double playPerVisit = 400;  // minigames, tickling, badges and timed gifts
  static constexpr std::size_t mostBaskets = 6;

  struct growing {
    offer egg;
    double hoursLeft;
  };
  std::vector<growing> eggs{};
  std::size_t baskets = 1;
  std::vector<double> reached{};  // the day on which each type was bought

  void pass(double hours) {
    for (auto& [egg, left] : eggs) {
      coins += (egg.earned * factor - egg.spent) * std::min(left, hours) / egg.hours;
      if ((left -= hours) <= 0) coins += egg.reward * factor;
    }
    std::erase_if(eggs, [](auto& e) { return e.hoursLeft <= 0; });
  }

  bool adopt(const offer& egg) {
    const double basket = eggs.size() < baskets ? 0 : 500. * static_cast<double>(baskets + 1);
    if (eggs.size() == mostBaskets || coins < egg.price + basket + 1000) return false;  // the rest is for food
    coins -= egg.price + basket;
    eggs.push_back({egg, egg.hours});
    baskets = std::max(baskets, eggs.size());
    return true;
  }

  void collect() {
    double now = 0;
    for (std::size_t visit = 0; reached.size() < shop.size() && now < 365 * 24; ++visit) {
      coins += playPerVisit * factor;
      if (adopt(shop[reached.size()]))
        reached.push_back(1 + std::floor(now / 24));
      else if (eggs.size() + 1 < mostBaskets)
        adopt(shop[0]);
      const double pause = std::array{5., 5., 4., 10.}[visit % 4];
      pass(pause);
      now += pause;
    }
  }
};

}  // namespace

TEST_CASE_FIXTURE(incubator, "no round of buying, hatching at once and collecting pays, in any house and basket") {
  double factor = 1;
  for (auto& [name, house] : HouseData().HTYPES) factor = std::max<double>(factor, house.create.coinMultiplier);
  factor *= B.GOLDEN_BASKET_COIN_MULTIPLIER;
  for (auto& kind : CDAT()) {
    if (kind.egg == "tutorial") continue;  // there is only one
    CAPTURE(kind.id);
    const int hours = static_cast<int>(findBody(kind.egg)->hatchtime / hour);
    CHECK(kind.reward.coins * factor < priceOf(kind.egg) + potionsFor(hours));
  }
}

TEST_CASE_FIXTURE(
    carer, "four visits a day bring the second egg at once, the fifth within a week, all in one to three months") {
  std::vector<offer> shop;
  for (auto& [type, traits, price, awaitsTrophy] : adoptionList()) {
    if (awaitsTrophy) continue;
    const childhood l = bringUp(type, {8, 13, 18, 22});
    shop.push_back({type, double(price), findBody(type)->hatchtime / hour, l.earned, l.spent,
                    double(critterdata::getData(type + "normal")->reward.coins)});
  }
  std::stable_sort(shop.begin(), shop.end(), [](auto& a, auto& b) { return a.price < b.price; });
  const auto& castle = houseType("enchanted").create;
  collector home{shop, double(B.startHouseCoins), 1}, lord{shop, double(castle.coins), double(castle.coinMultiplier)};
  home.collect();
  lord.collect();
  if (std::getenv("ECONOMY")) {
    std::printf("| egg | price | hours | earns a day | care a day | first gift | day at home | in the castle |\n");
    for (std::size_t i = 0; i < shop.size(); ++i) {
      const offer& o = shop[i];
      const auto dayOf = [i](const collector& c) { return i < c.reached.size() ? c.reached[i] : 0; };
      std::printf("| %s | %.0f | %.0f | %.0f | %.0f | %.0f | %.0f | %.0f |\n", o.type.c_str(), o.price, o.hours,
                  o.earned * 24 / o.hours, o.spent * 24 / o.hours, o.reward, dayOf(home), dayOf(lord));
    }
  }
  for (auto& o : shop) {
    CAPTURE(o.type);
    CHECK(o.earned > o.spent);  // good care pays for itself
  }
  const auto gain = [](const offer& o) { return o.reward + o.earned - o.spent; };
  const offer& phantom = *std::find_if(shop.begin(), shop.end(), [](auto& o) { return o.type == "phantom"; });
  const double plainEggs = collector::mostBaskets * B.HAUNTING_ADOPTED_DELAY / (shop[0].hours * hour);
  const double housekeeping = plainEggs * (gain(shop[0]) - shop[0].price);  // from one free phantom to the next
  if (std::getenv("ECONOMY")) std::printf("a free phantom %.0f, a full house %.0f\n", gain(phantom), housekeeping);
  CHECK(gain(phantom) < housekeeping / 4);
  REQUIRE(home.reached.size() == shop.size());
  CHECK(home.reached[1] == 1);
  CHECK((home.reached[4] >= 4 && home.reached[4] <= 8));
  CHECK(home.reached.back() <= 95);  // ordinary play uses both houses, and lies between
  CHECK(lord.reached.back() >= 25);
}
