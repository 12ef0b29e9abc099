#include "../game/running.h"
#include "app/social.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "community/holidays/valentines.h"
#include "data/dbtable.h"
#include "data/modelhouse.h"
#include "framework/inspector.h"
#include "seasons/buttoncandybowl.h"

namespace {

json event(int time, json house, json item) {
  return {{"RU", "VG#standard#Me"}, {"TS", time}, {"SU", "Al"}, {"EID", "VG"}, {"EP1", house}, {"EP2", item}};
}

int stock(const char* house, const char* item) {
  const auto stack = APP->manager->home.houseOfType(house)->getItem(item);
  return stack ? stack->count : 0;
}

}  // namespace

TEST_CASE_FIXTURE(running, "treats are drawn by their weights, and go to the player's home") {
  user().defaultHouse = "haunted";
  for (auto& row : B.TRICK_OR_TREAT_GIFT_ITEMS) CHECK(loadDatabaseForId(row.name));
  REQUIRE(setTuning("TRICK_OR_TREAT_GIFT_ITEMS", json::parse(R"([{"name":"fdsteak","weight":0},
      {"name":"none","weight":1}, {"name":"fdapple","weight":1}, {"name":"fdcandy","weight":2}])")));
  for (int i = 0; i < 400; ++i) giftItem();
  CHECK(stock("haunted", "fdsteak") == 0);
  CHECK(std::abs(stock("haunted", "fdapple") - 100) < 35);
  CHECK(std::abs(stock("haunted", "fdcandy") - 200) < 35);
  openGiftDialog("none");
  CHECK(getActivePopup());
}

TEST_CASE_FIXTURE(running, "a mailbox takes each real gift once, and no more than it holds") {
  const json apple = event(1, "standard", "fdapple");
  json heavy = event(5, "standard", "fdapple");
  heavy["X"] = std::string(3000, 'x');
  receiveGifts({heavy, apple, apple, event(1, "haunted", "fdapple"), event(2, "standard", "fdtdayturkey"),
                event(3, "moon", "fdapple"), event(4, 7, json::array()), "junk"});
  restart(10);
  receiveGifts(json::array({apple}));
  CHECK(user().wyndholm.more["pendingGifts"]["valentinesDay"].size() == 2);
  REQUIRE(pendingGifts("standard").size() == 1);
  CHECK(pendingGifts("standard")[0].event == apple);
  for (int time = 10; time < 40; ++time) receiveGifts(json::array({event(time, "standard", "fdcandy")}));
  CHECK(std::ssize(pendingGifts("standard")) == B.MAX_GIFTS_PER_MAILBOX);
}

TEST_CASE_FIXTURE(running, "a gift that is taken out becomes an item once, or comes back") {
  const json list = json::array({event(1, "standard", "fddonut")});
  APP->session.house = APP->manager->home.houseOfType("haunted");  // the one that the player was in last
  receiveGifts(list);
  const auto gifts = pendingGifts("standard");
  takeOut(gifts.at(0));
  receiveGifts(list);
  CHECK(pendingGifts("standard").empty());

  SUBCASE("the line is busy at first") {
    APP->social->socialAction(kWyndholmRequestTopLists, json::object(), [](const json&) {});
    redeem(gifts);
    pass(15000);
    CHECK(stock("standard", "fddonut") == 1);
  }
  SUBCASE("the community fails") {
    inspector::set("substitute.next", -2);
    redeem(gifts);
    pass(5000);
    receiveGifts(list);
    CHECK(stock("standard", "fddonut") == 0);
    CHECK(pendingGifts("standard").size() == 1);
  }
}

TEST_CASE_FIXTURE(running, "round numbers of Valentines are rewarded") {
  for (auto [sent, award] : {std::pair{1, 1}, {5, 1}, {6, 0}, {20, 1}, {50, 1}, {150, 0}, {200, 1}}) {
    user().wyndholm.valentinesSent = sent - 1;
    const auto before = user().coins;
    sendValentine("Al", "standard", "fdapple");
    CHECK(user().coins - before == award * B.VALENTINE_AWARD_COINS);
  }
}
