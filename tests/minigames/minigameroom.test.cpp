#include <doctest/doctest.h>
#include "../care/oncarescreen.h"
#include "data/events/minigames.h"
#include "items/coindisplay.h"
#include "minigames/pattyegg/svpattyegg.h"
#include "minigames/razizuvizav/svrazizuvizav.h"
#include "stage/clock.h"
#include "stage/stage.h"
#include "ui/button.h"
#include "ui/popups.h"

namespace {
struct inMinigame : onCareScreen {
  std::vector<std::string> progress;
  std::shared_ptr<life> ear = make<life>();
  inMinigame() {
    ear->hear<evtAchMinigame>(
        [this](auto& e) { progress.push_back(e.game + " " + std::to_string(e.completion) + " " + e.difficulty); });
  }
  template <class Room>
  std::shared_ptr<Room> enter(const std::string& tag) {
    view->gotoRoom(tag, {.immediate = true});
    return std::dynamic_pointer_cast<Room>(view->sv);
  }
  void tapAt(point p) {
    fingers::press(0, p);
    fingers::lift(0);
  }
};
}  // namespace

TEST_CASE_FIXTURE(inMinigame, "a room that is closed under a game pays it once and gives the screen back") {
  const auto pieces = view->ui->count();
  egg->setRaw(eggstat::energy, 150);
  const auto room = enter<svPattyEgg>("pattyegg");
  CHECK(egg->at(eggstat::energy).value == 0);
  pass(2700);
  tapAt(room->pads->centre(room->game.expected()));
  pass(900);
  CHECK(progress == std::vector<std::string>{"pattyegg 1 hard"});
  openPopup(popups::Ok(), {});
  CHECK_FALSE(getActivePopup());
  const auto coins = house->coins;

  SUBCASE("in play") {}
  SUBCASE("under its results") {
    room->handleABK();
    CHECK(view->screenCapButton->isIn(*APP->dialogs->dialogs().back()->gui));
    CHECK(APP->coind->ui->isIn(*APP->dialogs->dialogs().back()->gui));
  }
  view->gotoRoom("nursery", {.immediate = true});
  CHECK(house->coins == coins + PE.pePointsPerMatch);
  CHECK(getActivePopup());
  CHECK(APP->dialogs->dialogs().empty());
  CHECK_FALSE(APP->coind->mgeventsonly);
  CHECK_FALSE(APP->coind->ui->destroyed());
  CHECK(view->screenCapButton->isIn(*view->camui));
  CHECK(view->screenCapButton->shown());
  CHECK(view->mui->visible);
  CHECK(view->ui->count() == pieces);
  view->rewardCoin(5, true);  // as the next game's results do
  CHECK(house->coins == coins + PE.pePointsPerMatch + 5);
}

TEST_CASE_FIXTURE(inMinigame, "no game goes on with an egg that has died during a suspend") {
  std::string game;
  for (const char* tag : {"pattyegg", "razizuvizav", "eggbalance"}) {
    SUBCASE(tag) { game = tag; }
  }
  enter<roomBase>(game);
  pass(1000);
  REQUIRE(view->inMinigame());
  suspend();
  clock::shift(30 * 86400);
  resume();
  pass(1000);
  REQUIRE(egg->isDead());
  CHECK(view->destroyed());
  CHECK(APP->session.room.empty());
  CHECK(APP->dialogs->dialogs().empty());
}

TEST_CASE_FIXTURE(inMinigame, "the coin counter never covers the flag that ends a game") {
  const auto room = enter<svPattyEgg>("pattyegg");
  view->rewardCoin(5, true);
  const auto& parts = room->ui->children();
  const auto flag = *std::ranges::find(parts, "quit", [](auto& part) { return part->id; });
  bool wasOut = false;
  for (int step = 0; step < 50; ++step) {
    pass(200);
    if (APP->coind->housec->y < -2) continue;
    wasOut = true;
    CHECK(flag->contentBounds().top >= 60);
  }
  CHECK(wasOut);
}

TEST_CASE_FIXTURE(inMinigame,
                  "only a secret solved at the first guess counts for the badge, and its coins come with the results") {
  APP->session.user->setDataTable("mgRazizuvizav", {{"tutorialCompleted", 1}});
  const auto room = enter<svRazizuvizav>("razizuvizav");
  pass(300);
  tapAt({335, 255});  // easy
  pass(7700);
  for (const double slot : {117, 352, 587}) {
    tapAt({slot, 490});
    tapAt({std::max(slot, 186.) + 122, 213});  // the wheel's first object
  }
  const point submit{832, 510};
  std::vector<std::string> expected;
  SUBCASE("first") { expected = {"razizuvizav 1 easy"}; }
  SUBCASE("second") {
    tapAt(submit);
    pass(800);
  }
  room->currentPattern = {1, 1, 1};
  const auto things = view->gamelayer->members().size();
  const auto coinIn = [this](const group& g) {
    return std::ranges::any_of(view->gamelayer->members(), [&](auto& m) { return m != view->actor && m->ui->isIn(g); });
  };
  tapAt(submit);
  const auto before = house->coins;
  pass(1700);
  CHECK(house->coins == before);
  CHECK(view->gamelayer->members().size() == things);
  pass(400);
  CHECK(house->coins > before);
  REQUIRE(room->playState == svRazizuvizav::states::outro);
  CHECK(coinIn(*APP->dialogs->dialogs().back()->ui));
  CHECK(progress == expected);

  view->gotoRoom("nursery", {.immediate = true});
  CHECK(coinIn(*view->gamelayer->ui));
  CHECK(view->actor->ui->xScale == 1);
}
