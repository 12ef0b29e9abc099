#include "../game/running.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "data/events/records.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "egg/tumbkinactor.h"
#include "framework/layer.h"
#include "items/buttoninstahatch.h"
#include "items/buttonperfecthealth.h"
#include "items/coindisplay.h"
#include "items/dbmanager.h"
#include "items/dialogbuy.h"
#include "items/edititembox.h"
#include "items/iconscroller.h"
#include "items/infopanel.h"
#include "items/inventory.h"
#include "items/itembase.h"
#include "items/iteminfo.h"
#include "stage/shape.h"
#include "ui/addondialog.h"
#include "ui/button.h"

namespace {

struct atHome : running {
  atHome() : running({.language = "en", .country = "US"}, {"vTitle", "vHatchEgg"}) {
    APP->session.house = APP->manager->getHouseByType("standard");
    house().clearInv();
    house().coins = 1000;
    APP->items->load({"food"});
  }
  modelHouse& house() const { return *APP->session.house; }
  int stock(const std::string& id) const { return APP->items->getItem(id)->getCount(); }

  static std::shared_ptr<node> find(const std::string& id, const group& in = *root()) {
    for (auto& child : in.children()) {
      if (child->id == id) return child;
      if (const auto* g = dynamic_cast<group*>(child.get()))
        if (const auto found = find(id, *g)) return found;
    }
    return {};
  }
  void tap(const std::string& id) {
    INFO(id);
    REQUIRE(find(id));
    fingers::press(0, find(id)->contentBounds().centre());
    fingers::lift(0);
    pass(500);
  }
};

}  // namespace

TEST_CASE_FIXTURE(atHome, "the coin counter ends at the stored number, however gains and spendings overlap") {
  auto& shown = *APP->coind->enableHouse(APP->session.house, house().coins).housec;
  for (const int change : {500, -700, 40, -300, -1, 9000, -5000}) {
    house().adjustCoins({.coins = change});
    pass(100);
  }
  CHECK(shown.amount() > house().coins);
  pass(1500);
  CHECK(shown.amount() == house().coins);

  APP->manager->getHouseByType("haunted")->adjustCoins({.coins = -5});
  APP->coind->mgeventsonly = true;
  const auto before = house().coins;
  house().adjustCoins({.coins = -5});
  pass(1000);
  CHECK(shown.amount() == before);
}

TEST_CASE_FIXTURE(atHome, "a counter that was told to stay does, and the bank moves up when the house has gone") {
  auto& coins = APP->coind->showHouse({}, true).showBank(false);
  pass(200);
  CHECK(coins.bankc->y > coins.housec->y);
  const double first = coins.housec->y;
  user().adjustCoins(5);
  pass(B.coinHideTime + 300);
  CHECK_FALSE(coins.housec->visible);
  CHECK(coins.bankc->y == first);
}

TEST_CASE_FIXTURE(atHome, "gains that come together are one figure, which leaves with its counter") {
  APP->coind->enableHouse(APP->session.house, house().coins);
  const auto figures = [] {
    std::vector<std::string> out;
    for (auto& c : APP->coind->ui->children())
      if (dynamic_cast<const formattedText*>(c.get())) out.push_back(c->says);
    return out;
  };
  for (int egg = 0; egg < 3; ++egg) house().adjustCoins({.coins = 100});
  pass(400);
  CHECK(figures() == std::vector<std::string>{"+300"});
  house().adjustCoins({.coins = 5});  // later, and so a gain of its own
  pass(400);
  CHECK(figures() == std::vector<std::string>{"+5"});
  APP->coind->hideHouse();
  CHECK(figures().empty());

  APP->coind->enableHouse(APP->session.house);  // the first one only brings the counter out
  for (int portion = 0; portion < 3; ++portion) house().adjustCoins({.coins = 100});
  pass(400);
  CHECK(figures() == std::vector<std::string>{"+300"});
}

TEST_CASE_FIXTURE(atHome, "one touch on a tile has one meaning") {
  house().adjustItem("fdapple", {.table = "food", .count = 2});
  const auto inv = make<inventory>({});
  inv->eachFrame([&] { inv->update(); });
  std::string heard;
  inv->hear<drag>(inv->ui->events(), [&](auto& e) { heard += e.started ? "start " : e.ended ? "end " : "move "; });
  inv->hear<dropped>(inv->ui->events(), [&] { heard += "drop "; });
  inv->hear<dragCancelled>(inv->ui->events(), [&] { heard += "lost "; });
  inv->setMenu({"food", "books"});
  inv->selectIdx(1);
  pass(400);
  const point owned{70, 70}, forSale{180, 70};
  bool popup = false, scrolled = false;
  std::string expected;

  SUBCASE("a tap") {
    fingers::press(0, owned);
    popup = true;
  }
  SUBCASE("what is not owned is never picked up") {
    fingers::press(0, forSale);
    pass(1500);
    popup = true;
  }
  SUBCASE("a scroll, also when the finger rests afterwards") {
    fingers::press(0, owned);
    fingers::moveTo(0, {70, 45});
    pass(1500);
    scrolled = true;
  }
  SUBCASE("a finger that leaps off the drawer holds nothing") {
    fingers::press(0, owned);
    fingers::moveTo(0, {-200, 70});
    pass(1500);
  }
  SUBCASE("a hold") {
    fingers::press(0, owned);
    pass(600);
    for (const point p : {point{200, 20}, {600, 300}, {300, 300}}) fingers::moveTo(0, p);
    CHECK_FALSE(inv->isopen);
    SUBCASE("that is released") { expected = "start move drop end "; }
    SUBCASE("that is lost") {
      fingers::cancelAll();
      expected = "start move lost ";
    }
  }
  fingers::lift(0);
  CHECK(heard == expected);
  CHECK((getActivePopup() != nullptr) == popup);
  CHECK((inv->scroll->sui->y < 0) == scrolled);
  inv->selectIdx(2);
  CHECK(inv->scroll->sui->y >= 0);  // another tab begins at its top
  CHECK_FALSE(find("carried"));
  inv->destroy();
}

TEST_CASE_FIXTURE(atHome, "a drawer that is filled by hand, and obeys an item's popup") {
  const auto item = [](const char* id) { return APP->items->getItem(id); };
  const auto inv = make<inventory>({});
  inv->setData({{"food", {item("fdapple"), item("fdwater")}}, {"toys", {item("fdalphabetsoup")}}});
  REQUIRE(inv->list.size() == 2);
  CHECK_FALSE(inv->tile("fdalphabetsoup"));

  const auto aside = inv->addItem(item("fdalphabetsoup"), true);
  CHECK(inv->tile("fdalphabetsoup") == aside);
  CHECK(inv->list.size() == 2);

  const auto last = inv->list.back();
  inv->openInfo(last);
  pass(500);
  last->item->incCount();
  inv->onInfoFn({infoCommand::layout, last->item});
  CHECK(inv->list.front() == last);
  CHECK(getActivePopup());
  inv->onInfoFn({infoCommand::close});
  pass(500);
  CHECK_FALSE(getActivePopup());

  inv->setItems({});
  CHECK(aside->destroyed());
  inv->destroy();
}

TEST_CASE_FIXTURE(atHome, "a flung list slows down, and rests at its end") {
  const auto s = make<iconscroller>({.width = 200, .height = 400, .toppad = 4, .bottompad = 30});
  s->sui->add<rectangle>({.width = 100, .height = 900, .at = {.x = 50, .y = 450}});
  s->eachFrame([&] { s->update(); });
  const auto fling = [&](double way) {
    fingers::press(0, {50, 200});
    for (int i = 1; i <= 4; ++i) {
      fingers::moveTo(0, {50, 200 + way * i / 4});
      pass(30);
    }
    fingers::lift(0);
    pass(3000);
    CHECK(s->stopped);
  };
  fling(-16);
  CHECK(s->sui->y == 0);
  fling(-120);
  CHECK(s->sui->y < -200);
  fling(-900);
  CHECK(s->sui->y == doctest::Approx(400 - 900 - 30).epsilon(.01));
  s->destroy();
}

TEST_CASE_FIXTURE(atHome, "the popup counts the coins again when the player buys") {
  const auto info = make<iteminfo>({.item = APP->items->getItem("fdapple")});
  pass(500);
  house().coins = 50, user().coins = 37;  // one too few
  tap("coin");
  CHECK(stock("fdapple") == 0);
  CHECK(house().coins == 50);
  CHECK(find("warning")->shown());
  CHECK_FALSE(find("coin")->shown());
}

TEST_CASE_FIXTURE(atHome, "the panel's dialog offers to buy as soon as house and bank have enough") {
  const auto apple = APP->items->getItem("fdapple");
  house().coins = apple->def->cost + 12, user().coins = apple->def->cost - 38;
  std::vector<infoCommand::commands> told;
  const auto panel = make<infoPanel>({.item = apple, .fn = [&](auto& c) { told.push_back(c.cmd); }});
  tap("more");
  tap("purchase");
  pass(1500);
  CHECK_FALSE(find("buy"));
  house().adjustCoins({.coins = 30});
  tap("buy");
  CHECK(stock("fdapple") == 2);
  CHECK(house().coins == 0);
  CHECK(user().coins == 4);
  CHECK(told == std::vector{infoCommand::newitem, infoCommand::layout, infoCommand::close});
  CHECK_FALSE(APP->session.infoPanelQuantity);

  // Beside the panel a tap closes it, but not a touch that only begins there.
  const point beside{930, 300};
  for (const point end : {point{400, 300}, beside}) {
    told.clear();
    fingers::press(0, beside);
    fingers::moveTo(0, end);
    fingers::lift(0);
    CHECK(told.size() == (end == beside ? 1 : 0));
  }
}

TEST_CASE_FIXTURE(atHome, "the two stocks are spent one by one, and not below none") {
  const auto egg = APP->manager->createEgg({.house = APP->session.house});
  const auto layer = make<qv2DLayer>({});
  const auto actor = getActor(egg);
  user().perfectEggMeds = user().instahatches = 1;
  for (const bool inStock : {true, false}) {
    egg->hp = 10;
    perfectHealthTapped(*egg, *actor, layer);
    CHECK((egg->hp > 10) == inStock);
    CHECK(user().perfectEggMeds == 0);
  }
  CHECK(actor->getMood() == "normalSuccess");

  for (const std::string answer : {"cancel", "ok"}) {
    CHECK(user().instahatches == 1);
    instaHatchTapped(egg);
    pass(500);
    tap(answer);
  }
  pass(1000);
  CHECK(user().instahatches == 0);
  CHECK(APP->currentView->name == "vHatchEgg");
  CHECK(APP->session.egg == egg);
  CHECK(egg->hatchTime() <= wallTime());
  CHECK_FALSE(actor->busy);
  instaHatchTapped(egg);
  CHECK_FALSE(getActivePopup());
}

TEST_CASE_FIXTURE(atHome, "a corner handle turns and sizes a worn item within its limits") {
  const auto actor = make<tumbkinactor>({.at = {.x = 480, .y = 600}});
  actor->update();
  const auto worn = actor->addProp(APP->items->getItem("eyreadingglassesblack")->def, {.x = 480, .y = 300}).item;
  make<editItemBox>({.actor = actor})->setTarget(worn);
  const point corner = find("handle3")->toContent({}), arm = corner - point{480, 300};
  fingers::press(0, corner);
  fingers::moveTo(0, point{480, 300} + point{-arm.y, arm.x} * 1.2);
  CHECK(worn->vd->rotation == doctest::Approx(90));
  CHECK(worn->vd->scale == doctest::Approx(1.22));
  fingers::moveTo(0, point{480, 300} + arm * 2);
  CHECK(worn->vd->scale == 1.5);
  fingers::lift(0);
}
