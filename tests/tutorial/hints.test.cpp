#include "../game/running.h"
#include "data/modelhouse.h"
#include "stage/shape.h"
#include "tutorial/hints/hintengine.h"
#include "ui/popups.h"

namespace {

struct knock {
  struct {
    std::string id;
  } item;
  double x = 0, y = 0;
};
using steps = std::function<void(tutorialactions&)>;

struct hinting : running {
  std::shared_ptr<hintEngine> engine;
  const std::shared_ptr<node> thing = make<rectangle>({.width = 100, .height = 100, .at = {.x = 200, .y = 200}});

  static tutorialHandler rule(const std::string& name, const steps& s = {}) {
    return {.name = name, .event = {on<knock>()}, .action = [s](tutorialactions& act, qvViewBase*) {
              if (s) s(act);
            }};
  }
  void load(std::vector<tutorialHandler> rules) {
    if (engine) engine->destroy();
    engine = makeFrom<hintEngine>(std::move(rules));
  }
  void carryOut(const steps& s, double ms) {
    load({rule("steps", s)});
    post(knock{});
    pass(ms);
  }
};

}  // namespace

TEST_CASE_FIXTURE(hinting, "a hint runs only when all its conditions hold") {
  setLSItem("Other", 2);
  APP->session.room = "nursery";
  const auto it = [this] { return thing; };
  const std::pair<tutorialHandler, bool> cases[] = {
      {{.view = {"vHouse", "vTitle"}}, true},
      {{.view = {"vHouse"}}, false},
      {{.popup = {"none"}}, true},
      {{.popup = {"DEFAULT_HOUSE_POPUP_TITLE"}}, false},
      {{.room = {"nursery"}, .housetype = {"standard"}, .houseview = {"mushroom"}, .item = {"fdapple"}}, true},
      {{.eggtype = {"normal"}}, false},
      {{.houseview = {"moon"}}, false},
      {{.item = {"fdpear"}}, false},
      {{.minigame = {"nursery"}}, false},
      {{.tutorial = true}, false},
      {{.wyndholm = true}, false},
      {{.holiday = {"halloween"}}, false},
      {{.completedEvent = {{"Other", 1}}}, true},
      {{.completedEvent = {{"Other", 0}, {"Never"}}}, false},
      {{.object = {it}}, true},
      {{.count = {2}}, false}};
  for (int n = 0; auto [conditions, runs] : cases) {
    conditions.name = "rule" + std::to_string(++n);
    conditions.event = {on<knock>()};
    load({conditions});
    post(knock{.item = {"fdapple"}, .x = 250, .y = 150});
    CHECK_MESSAGE(hintCounter(conditions.name) == 1 + runs, conditions.name);
  }
}

TEST_CASE_FIXTURE(hinting, "a run counts when its last step is done, unless it was cancelled or begun anew") {
  load({rule("slow", [this](auto& act) { act.hide({.object = thing, .delay = 1}); }),
        {.name = "next", .event = {following("slow")}}});
  CHECK_THROWS(engine->createTimer(0, [] {}));
  engine->reset("slow");
  post(knock{});
  pass(500);
  engine->cancel("slow");
  pass(1500);
  CHECK((hintCounter("slow") == 1 && thing->visible));

  post(knock{});
  pass(900);
  engine->reset("slow");
  pass(900);
  CHECK(thing->visible);
  post(knock{});
  pass(1500);
  CHECK((hintCounter("slow") == 3 && hintCounter("next") == 3 && !thing->visible));
}

TEST_CASE_FIXTURE(hinting, "a bubble gives way to a popup and begins again after it") {
  tutorialHandler talk = rule("talk", [](tutorialactions& act) {
    const auto bubble = act.objects().infoBubble;
    act.flip({.object = bubble});
    act.show({.object = bubble});
    act.hide({.object = bubble, .delay = 1});
  });
  talk.speaks = true;
  load({talk});
  post(knock{});
  pass(500);
  const auto message = openPopup(popups::Ok, {.title = "Hello"});
  pass(2000);
  CHECK((engine->objects->showing().empty() && hintCounter("talk") == 1));
  post(knock{});  // it waits already
  message->close();
  pass(700);
  CHECK((engine->objects->showing() == "bubble" && engine->objects->infoBubble->yScale < 0));
  pass(2500);
  CHECK(hintCounter("talk") == 2);
}

TEST_CASE_FIXTURE(hinting, "a pulse beats until its reset, which brings the size back") {
  using enum tutorialactions::effects;
  thing->setScale(2);
  carryOut(
      [this](tutorialactions& act) {
        act.applyEffect({.effect = pulse, .object = thing});
        act.applyEffect({.effect = reset, .object = thing, .delay = .75});
      },
      450);
  CHECK(thing->xScale > 2.3);
  pass(1000);
  CHECK(static_cast<double>(thing->xScale) == 2);
}

TEST_CASE_FIXTURE(hinting, "light rises on an object and goes with its reset") {
  using enum tutorialactions::effects;
  for (const auto shining : {brighten, glow}) {
    carryOut(
        [&](tutorialactions& act) {
          act.applyEffect({.effect = shining, .object = thing});
          act.applyEffect({.effect = reset, .object = thing, .delay = 1});
        },
        600);
    const auto lamp = std::dynamic_pointer_cast<light>(root()->children().at(root()->indexOf(*thing)));
    REQUIRE(lamp);
    CHECK((lamp->shown() && lamp->alpha > .4 && (lamp->halo > 0) == (shining == glow)));
    pass(1000);
    CHECK_FALSE(lamp->shown());
  }
  CHECK(hintCounter("steps") == 3);
}

TEST_CASE_FIXTURE(hinting, "locked controls let touches through to one object only") {
  int reached = 0;
  make<touchArea>({.width = 2000, .height = 2000})->onTouch([&](touch& t) {
    return reached += t.phase == touch::began;
  });
  carryOut(
      [this](tutorialactions& act) {
        act.lockControls(thing);
        act.unlockControls(1);
      },
      100);
  for (const auto& [at, total] : {std::pair{point{500, 500}, 0}, {{200, 200}, 1}}) {
    fingers::press(0, at);
    fingers::lift(0);
    CHECK(reached == total);
  }
  pass(1000);
  fingers::press(0, {500, 500});
  fingers::lift(0);
  CHECK(reached == 2);
}

TEST_CASE_FIXTURE(hinting, "hints give gifts, open popups and float texts") {
  const auto castle = APP->manager->getHouseByType("enchanted");
  castle->baskets = {1, 2, 4};
  const auto coins = castle->coins;
  carryOut(
      [](tutorialactions& act) {
        act.giveItem({.item = "basket", .house = "enchanted"});
        act.giveItem({.item = "coins", .quantity = 10, .house = "enchanted"});
        act.giveItem({.item = "fdtutorialapple", .quantity = 2, .house = "enchanted"});
        act.giveItem({.item = "coins", .quantity = 0});
        act.createItem("fdapple");
        act.floatingText({.look = {"Up"}, .position = {.x = 90, .y = 90}, .target = {.y = 0}});
        act.openPopup({.template_ = "NoSuch", .title = "Hello"});
        act.closePopup(1);
      },
      600);
  CHECK(std::ranges::count(castle->baskets, 3) == 1);
  CHECK((castle->coins == coins + 20 && user().coins == 1 && castle->getItem("fdtutorialapple")->count == 2));
  CHECK((engine->objects->item->count() == 1 && getActivePopup()->piece("buttons.ok")));
  CHECK(static_cast<double>(engine->acquireTextbox({})->x) == 90);  // the one that has floated
  pass(1000);
  CHECK((!getActivePopup() && hintCounter("steps") == 2));
}
