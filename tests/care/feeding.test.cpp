#include "app/tuning.h"
#include "care/rooms/svnursery.h"
#include "data/events/care.h"
#include "oncarescreen.h"

namespace {
struct feeding : onCareScreen {
  int eaten = 0, wasted = 0;
  feeding() {
    house->updateItem("fdapple", {.table = "food", .count = 5});
    view->hear<evtEggFeedingSuccess>([this] { ++eaten; });
    view->hear<evtEggFeedingFailed>([this] { ++wasted; });
    lift("fdapple");
  }
  int apples() const { return house->getItem("fdapple")->count; }
  double shell() const {
    return egg->stat(eggstat::clean1) + egg->stat(eggstat::clean2) + egg->stat(eggstat::clean3) +
           egg->stat(eggstat::clean4);
  }
};
}  // namespace

TEST_CASE_FIXTURE(feeding, "two circles open the mouth for one mouthful") {
  const double food = egg->stat(eggstat::food);
  circle(2);
  CHECK(view->actor->getMood() == "eatWant");
  carryTo({5, 5});
  dropAt(mouth());
  CHECK(egg->stat(eggstat::food) == food + 350);
  CHECK(user().itemsUsed["fdapple"] == 1);
  lift("fdapple");
  dropAt(mouth());
  CHECK(std::tuple(eaten, wasted, apples()) == std::tuple(1, 1, 3));
}

TEST_CASE_FIXTURE(feeding, "food for a closed mouth lands on the shell") {
  SUBCASE("too few circles") { circle(1.8); }
  SUBCASE("against the clock") { circle(-3); }
  SUBCASE("the ring was left") {
    circle(1);
    carryTo({5, 5});
    circle(1);
  }
  SUBCASE("the hand turned back") {
    circle(1);
    carryTo({440, 114});
    circle(1);
  }
  SUBCASE("too late") {
    circle(2);
    pass(B.eatOpenMouthTime + 100);
    CHECK(view->actor->getMood() == "default");
  }
  const double before = shell();
  dropAt(mouth());
  CHECK(std::tuple(eaten, wasted, apples()) == std::tuple(0, 1, 4));
  CHECK(shell() == before + B.foodhitdirty);
}

TEST_CASE_FIXTURE(feeding, "four circles make it dizzy, five sick, and a sick one takes no food") {
  circle(4);
  CHECK(view->actor->isDizzy());
  circle(1);
  CHECK(view->actor->isPuking());
  dropAt(mouth());
  CHECK(std::tuple(eaten, wasted, apples()) == std::tuple(0, 1, 5));
  pass(9000);
  CHECK(view->actor->getMood() == "default");
  CHECK(view->gamelayer->members().size() == 1);
}

TEST_CASE_FIXTURE(feeding, "a drag that is lost costs nothing, and the mouth closes by itself") {
  circle(2);
  view->inv->ui->postHere(dragCancelled{carried});
  pass(B.eatOpenMouthTime + 100);
  CHECK(std::tuple(eaten, wasted, apples()) == std::tuple(0, 0, 5));
  CHECK(view->actor->getMood() == "default");
}

TEST_CASE_FIXTURE(feeding, "a tile outside the drawer hands a copy of its food to the finger") {
  dropAt({5, 5});
  pass(300);
  auto& nursery = dynamic_cast<svNursery&>(*view->sv);
  const auto tile = make<invitem>({.item = APP->items->getItem("fdapple"), .at = {.x = 700, .y = 100}});
  tile->ui->onTouch([&](touch& t) { return nursery.onITouch(*tile, t); });
  fingers::press(0, {750, 150});
  CHECK(nursery.swirl);
  fingers::moveTo(0, mouth());
  fingers::lift(0);
  pass(300);
  CHECK(std::tuple(wasted, apples(), nursery.ui->count()) == std::tuple(1, 4, 0));
  tile->destroy();
}
