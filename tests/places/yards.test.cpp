#include "places/yard/yards.h"
#include "../game/running.h"
#include "app/tuning.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "framework/inspector.h"
#include "places/yard/vbackyard.h"
#include "places/yard/yardscene.h"
#include "places/yard/zoo.h"
#include "ui/addondialog.h"
#include "ui/popups.h"

namespace {

std::shared_ptr<CritterRecord> settle(modelHouse& house, int yard, int slot) {
  static int serial = 0;
  const auto c = makeCritterData({.id = "normalcute", .egg_id = std::to_string(++serial), .yard = yard, .slot = slot});
  house.addCritter(c);
  return c;
}

std::shared_ptr<node> named(const group& in, const std::string& id) {
  for (auto& child : in.children()) {
    if (child->id == id) return child;
    if (const auto* g = dynamic_cast<group*>(child.get()))
      if (auto found = named(*g, id)) return found;
  }
  return nullptr;
}

struct withZoo : running {
  const std::shared_ptr<modelHouse> house = APP->session.house;

  explicit withZoo(int waiting) {
    for (int n = 1; n <= waiting; ++n)
      user().encyc.releasedeggs.push_back(std::make_shared<EncyclopediaEntry>(
          EncyclopediaEntry{std::to_string(n), 1000. - n, "fire", "cute", "Pip", true, house->_id}));
  }
  void touch(point from, double up = 0) {
    fingers::press(0, from);
    for (int i = 1; i <= 10; ++i) {
      pass(40);
      fingers::moveTo(0, from - point{0, up * i / 10});
    }
    pass(300);
    fingers::lift(0);
    pass(500);
  }
  void tapOn(const std::string& id) {
    const auto thing = named(*root(), id);
    REQUIRE_MESSAGE(thing, id);
    touch(thing->contentBounds().centre());
  }
  vBackyard& openBackyard() {
    APP->gotoView("vBackyard");
    pass(1500);
    return dynamic_cast<vBackyard&>(*APP->currentView);
  }
};

}  // namespace

TEST_CASE("creatures of a damaged save each get a slot of their own, in their yard if it has one") {
  running game;
  modelHouse& house = *APP->session.house;
  for (int slot : {1, 2, 3, 4, 5, 6}) settle(house, 1, slot);
  const auto crowded = settle(house, 1, 3), nowhere = settle(house, 5, 0), mislabelled = settle(house, 3, 2);
  mislabelled->yard = 5;
  checkCritters(house);
  CHECK(crowded->yard == 2);
  CHECK(house.getBackyard(1)->critters.size() == 6);
  CHECK(nowhere->yard == 5);
  CHECK(mislabelled->yard == 3);
  CHECK(countFreeSlots(house) == 96 - 9);
}

TEST_CASE("a shaken yard gives every creature another chance at every slot, and shares none") {
  running game;
  modelHouse& house = *APP->session.house;
  const auto first = settle(house, 1, 1);
  for (int slot : {2, 3, 4, 5, 6}) settle(house, 1, slot);
  std::set<int> seen;
  for (int i = 0; i < 60; ++i) {
    shuffleYard(*house.getBackyard(1));
    REQUIRE(countFreeSlots(house) == 90);
    seen.insert(first->slot);
  }
  CHECK(seen.size() == 6);
}

TEST_CASE("only the first reward counts for a gilded basket, and a gift is paid once") {
  running game;
  modelHouse& house = *APP->session.house;
  house.coins = 0;
  house.gildBasket(2);
  const auto c = settle(house, 1, 1);
  c->basketId = 2;
  for (int twice = 0; twice < 2; ++twice) payGift(house, *c);
  const auto first = house.coins;
  CHECK(first == static_cast<std::int64_t>(6000 * B.GOLDEN_BASKET_COIN_MULTIPLIER));
  c->hasreward = true;
  payGift(house, *c);
  CHECK(house.coins == first + 6);
  CHECK(c->timestamp == stage::clock::wall() + 88 * 60);
}

TEST_CASE("of eight creatures in the zoo the player picks six, and may think again") {
  withZoo game(8);
  const auto house = game.house;
  const auto choose = [&](int n) {
    const auto row = named(*root(), "zoo_" + std::to_string(n));
    if (const double below = row->contentBounds().centre().y - 300; below > 20) game.touch({550, 300}, below);
    game.tapOn(row->id);
  };
  int told = 0;
  REQUIRE(offerBringBack(house, false, [&] { ++told; }));
  game.pass(500);
  game.tapOn("ok");
  for (int n = 1; n <= 7; ++n) choose(n);
  game.tapOn("unchoose_2");
  CHECK(!named(*root(), "collect")->visible);
  choose(8);
  game.tapOn("collect");
  game.tapOn("ok");

  CHECK(told == 1);
  CHECK(APP->dialogs->dialogs().empty());
  std::string home;
  for (auto& c : house->getBackyard(1)->critters) home += c->egg_id;
  CHECK(home == "183456");
  CHECK(game.user().getReleasedCritters(house->_id).size() == 2);
  moveInInstead(*house, makeCritterData({.id = "normalcute", .egg_id = "new"}), *house->getBackyard(1)->critters[0]);
  CHECK(game.user().getReleasedCritters(house->_id).size() == 3);
}

TEST_CASE("who comes home from the zoo stands behind those who are nearer") {
  withZoo game(5);
  const auto& all = game.openBackyard().scene->critters;
  game.tapOn("ok");
  REQUIRE(all.size() == 5);
  const auto near = [](auto& n) { return std::static_pointer_cast<yardCritter>(ownerOf(*n))->rest.y; };
  CHECK(std::ranges::is_sorted(all.front()->ui->parent()->children(), {}, near));
}

TEST_CASE("a full backyard that gets room lets the waiting newcomer in, with up to five from the zoo") {
  const struct {
    int waiting;
    std::string answer;
    int back;
  } cases[] = {{0, "", 0}, {2, "cancel", 0}, {5, "ok", 5}, {6, "ok", 5}};
  for (auto& c : cases) {
    CAPTURE(c.waiting);
    withZoo game(c.waiting);
    APP->manager->createEgg({.name = "Bo", .house = game.house, .basketid = 2});
    inspector::set("yards", 96);
    inspector::set("hatched", 2);
    vBackyard& view = game.openBackyard();
    view.afterHatchExpansion();
    game.pass(100);
    REQUIRE(inspector::get("yard.candidate") == "Bo");  // there is no room yet

    game.house->getBackyard(2)->critters.clear();
    CHECK(view.bringBackFromZoo() == (c.waiting > 0));
    game.pass(500);
    if (c.waiting > 0) game.tapOn(c.answer);
    if (c.waiting > 5) {
      for (int n = 1; n <= 5; ++n) {
        const double below = named(*root(), "zoo_" + std::to_string(n))->contentBounds().centre().y - 300;
        if (below > 20) game.touch({550, 300}, below);
        game.tapOn("zoo_" + std::to_string(n));
      }
      game.tapOn("collect");
      game.tapOn("ok");
    }
    game.pass(1500);
    CHECK(inspector::get("yard.candidate") == "");
    CHECK(inspector::get("yard.number") == 2);
    CHECK(inspector::get("yard.gifts") == json::array({"Bo"}));
    const auto& bo =
        **std::ranges::find(view.scene->critters, "Bo", [](auto& creature) { return creature->data->name; });
    CHECK(named(*root(), "gift_Bo")->parent()->count() == 1);
    CHECK(named(*root(), "gift_Bo")->y < bo.rest.y - bo.size().y - 15);  // above its head
    CHECK(std::ssize(view.scene->critters) == c.back + 1);
    CHECK(std::ssize(game.user().getReleasedCritters(game.house->_id)) == c.waiting - c.back);
    CHECK(game.house->eggs.empty());
    CHECK(getActivePopup());
  }
}

TEST_CASE("a reloaded yard shows what the records say, and a noted yard is the one that opens next") {
  withZoo game(0);
  inspector::set("yards", 3);
  vBackyard& view = game.openBackyard();
  game.house->removeCritterByEggId("c1");
  moveCritter(*game.house, game.house->getBackyard(1)->critters.front(), {1, 5});
  view.scene->reloadCritters(1);
  CHECK(inspector::get("yard.figures") == json{{"c2", 5}, {"c3", 3}});

  game.tapOn("yardRight");
  game.pass(500);
  view.onEncycTouch();
  CHECK(game.openBackyard().scene->currentYard() == 2);
}
