#include "care/display/heartcount.h"
#include "care/nav/supernav.h"
#include "care/payouts.h"
#include "care/refusals.h"
#include "data/events/records.h"
#include "items/coindisplay.h"
#include "oncarescreen.h"
#include "stage/sound.h"
#include "ui/radialmenu.h"

namespace {

/// Keeps an activity of its own running, as the bedroom does.
struct busyRoom : roomBase {
  explicit busyRoom(vGame& h) : roomBase(h) { busyRoom::setupMG(); }
  void setupMG() override { host.mg = makeActivityNamed("mgEating", {host}); }
};

struct withRooms : onCareScreen {
  const roomEntry busy{"busyroom", makeRoom<busyRoom>};
};

}  // namespace

TEST_CASE("an amount flies as coins that add up to it") {
  using coins = std::vector<int>;
  for (auto& [amount, split] : {std::pair{3, coins{1, 1, 1}},
                                {16, {16}},
                                {20, {10, 10}},
                                {37, {13, 12, 12}},
                                {38, {14, 12, 12}},
                                {150, coins(15, 10)},
                                {151, {151}}})
    CHECK(splitCoins(amount) == split);
  CHECK(showCoins(5, 2) == 5);
  CHECK(showCoins(5, 1) == 0);
}

TEST_CASE_FIXTURE(withRooms, "coins are booked at once, and the counter gets each of them once") {
  house->coinMultiplier = 3;
  const auto before = house->coins;
  std::int64_t shown = 0;
  APP->hear<coinupdate>([&](auto& e) { shown += e.delta.value_or(0); });
  view->rewardCoin(37);
  CHECK(house->coins == before + 111);
  pass(300);
  CHECK(shown == 0);
  SUBCASE("they land") { pass(12000); }
  SUBCASE("a minigame opens") { view->gotoRoom("eggbalancescrolltest", {.immediate = true}); }
  SUBCASE("a photo is taken") { view->takePicture("camera"); }
  SUBCASE("the wardrobe opens, and they fly on to the counter") {
    view->gotoRoom("wardrobe", {.immediate = true});
    pass(400);
    CHECK(shown < 111);
    const auto atCounter = [](auto& coin) { return coin->ui->visible && coin->ui->x > 750 && coin->ui->y < 200; };
    CHECK(std::ranges::count_if(view->gamelayer->members(), atCounter) >= 3);
  }
  SUBCASE("the bathroom clears the air") {
    for (auto* room : {"bathroom", "nursery"}) view->gotoRoom(room, {.immediate = true});
  }
  SUBCASE("the screen is left") { APP->gotoView("vTitle"); }
  pass(1000);
  CHECK(shown == 111);
  CHECK(house->coins == before + 111);
  restart(0);
  CHECK(APP->manager->getHouseByType("standard")->coins == before + 111);
}

TEST_CASE_FIXTURE(withRooms, "bubbles pop only where they are seen") {
  const auto blow = [&] {
    view->gamelayer->emit({.classes = {"partbubbles"}, .rate = 0, .count = 50, .x = 480, .y = 300, .gMin = vector3{}});
    pass(100);
  };
  const auto pops = [&] {
    sound::takePlayed();
    pass(3000);
    return std::ranges::count_if(sound::takePlayed(), [](auto& s) { return s.file.find("/pop") != s.file.npos; });
  };
  view->gotoRoom("bathroom", {.immediate = true});
  blow();
  CHECK(pops() > 10);
  blow();
  view->gotoRoom("nursery", {.immediate = true});
  CHECK(pops() == 0);
}

TEST_CASE_FIXTURE(withRooms, "coins that land after the drawer has shown them do not turn the counter back") {
  view->rewardCoin(5);
  view->inv->selectIdx(1);
  auto least = house->coins;
  for (int look = 0; look < 40; ++look) {
    pass(100);
    least = std::min(least, APP->coind->housec->amount());
  }
  CHECK(least == house->coins);
}

TEST_CASE_FIXTURE(withRooms, "who asks for the coins to be hidden goes on at once") {
  bool goesOn = false;
  view->hideCoin();
  view->hideCoin([&] { goesOn = true; });
  CHECK(goesOn);
}

TEST_CASE_FIXTURE(withRooms, "a minigame has the screen to itself until a care room opens") {
  const auto claims = [&](const std::shared_ptr<modelEgg>& whose) {
    eggStatus e{.egg = whose, .reward = 5};
    post(e);
    return e.claimed;
  };
  CHECK(claims(egg));
  CHECK(!claims(APP->manager->createEgg({.house = house, .basketid = 2})));
  view->nav->show();
  pass(400);
  const std::weak_ptr menu = view->nav->radialmenu;
  view->gotoRoom("eggbalancescrolltest");
  CHECK((!view->inv && !view->nav));
  CHECK(menu.lock()->shown());  // it folds away
  pass(1500);
  CHECK((menu.expired() && !APP->loading()));
  CHECK(!claims(egg));
  const double energy = egg->stat(eggstat::energy);
  view->gotoRoom("nursery", {.immediate = true, .mood = "surprised", .energy = -40});
  CHECK((view->inv && view->nav));
  CHECK(view->actor->getMood() == "surprised");
  CHECK(egg->stat(eggstat::energy) == energy - 40);
}

TEST_CASE_FIXTURE(withRooms, "a room that doesn't exist opens nothing, and the rest of the change still runs") {
  const auto room = view->sv;
  const double energy = egg->stat(eggstat::energy);
  view->gotoRoom("cellar", {.energy = -40});
  pass(1000);
  CHECK(view->sv == room);
  CHECK(APP->session.room == "nursery");
  CHECK(egg->stat(eggstat::energy) == energy - 40);
}

TEST_CASE_FIXTURE(withRooms, "an activity that ends gives way to the room's own, and never ends a newer one") {
  view->gotoRoom("busyroom", {.immediate = true});
  const auto first = view->mg;
  first->destroy();
  const auto second = view->mg;
  REQUIRE((second && second != first));
  makeActivityNamed("mgEating", {*view})->destroy();
  CHECK(!second->destroyed());
  view->gotoRoom("nursery", {.immediate = true});
  CHECK(second->destroyed());
  CHECK(!view->mg);
}

TEST_CASE_FIXTURE(withEgg, "times, complaints and hearts in words") {
  for (auto [seconds, text] : {std::pair{90060, "1 d 01 hr"}, {3725, "1 hr 02 min"}, {59, "59 sec"}, {-4, "0 sec"}})
    CHECK(waitingTimeText(seconds) == text);
  const complaint food{"minigameIneligibleFood"}, mood{"minigameIneligibleMood"}, clean{"minigameIneligibleClean"};
  CHECK(complaintsText({food, mood}).ends_with("is hungry and sad."));
  CHECK(complaintsText({food, mood, clean}).ends_with("is hungry, sad, and dirty."));
  for (auto [hearts, text] : {std::pair{999, "999"}, {1050, "1"}, {1250, "1.2"}, {2'500'000, "2.5"}})
    CHECK(heartLookOf(hearts).number == text);
}

TEST_CASE("the record of given hearts forgets the oldest of 1024") {
  json given;
  for (int n = 1; n <= 1025; ++n) rememberHeart(given, "egg" + std::to_string(n));
  CHECK(given.size() == 1024);
  CHECK(!given.contains("egg1"));
  CHECK(given["egg1025"] == 1025);
}
