#include <cstdlib>
#include "../game/running.h"
#include "../player/followhand.h"
#include "../player/gesture.h"
#include "data/events/tutorial.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "tutorial/addontutorial.h"
#include "tutorial/lessons/tgame.h"
#include "ui/addondialog.h"

namespace {

/// The title is left out: every start begins in the neighbourhood.
struct newcomer : running {
  explicit newcomer(const std::string& language = "en", int env = 0)
      : running({.language = language, .country = "US", .env = env, .tutorial = true}) {}

  std::string step() const { return APP->tutorial->step(); }
  void touch(point from, point to, int frames) {
    fingers::press(0, from);
    for (int i = 1; i <= frames; ++i) {
      stage::step();
      fingers::moveTo(0, from + (to - from) * (static_cast<double>(i) / frames));
    }
    fingers::lift(0);
    stage::step();
  }
  bool tap(const group& in, const std::string& id) {
    const gesture found = gesture::on(in, id);
    if (found) touch(found.frames()[0], found.frames()[0], 2);
    return static_cast<bool>(found);
  }
  void openCare(const json& mark) {
    APP->session.egg = APP->manager->createEgg({.eggtype = "tutorial", .name = "Bo", .house = APP->session.house});
    user().sess("gametut", mark);
    APP->gotoView("vGame");
    pass(600);
  }
};

struct child : newcomer {
  dice luck;
  child(int seed, const std::string& language) : newcomer(language), luck(static_cast<std::uint64_t>(seed)) {}

  point anywhere() {
    const box all = screen::whole();
    const double x = luck.between(all.left, all.right);
    return {x, luck.between(all.top, all.bottom)};
  }

  void stray() {
    static const std::vector<std::string> things{
        "qmark", "qmark",     "ok",      "next",    "back",    "close",          "clock",
        "hatch", "yardRight", "basket1", "bedroom", "nursery", "fdtutorialapple"};
    const point p = anywhere();
    switch (luck.whole(0, 11)) {
      case 0: touch(p, p, 2); return touch(p, p, 2);
      case 1: return touch(p, p, 20);
      case 2: return touch(p, anywhere(), 8);
      case 3:
        if (APP->currentView->name != "vNhood") key("back");  // there it ends the game
        return;
      case 4: return tilt::shake();
      case 5: followHand(luck.unit()); return;
      case 6: return interrupt();
      case 7: return touch(p, p, 2);
      default:
        for (int tries = 0; tries < 4; ++tries)
          if (tap(*root(), things[static_cast<std::size_t>(luck.whole(0, std::ssize(things) - 1))])) return;
    }
  }

  void interrupt() {
    const double later = std::array{5., 90., 90000., -3600.}[static_cast<std::size_t>(luck.whole(0, 3))];
    if (luck.chance(.25)) return restart(later);
    if (luck.chance(.25)) {
      if (luck.chance(.5))
        screen::resize(1138, 640);
      else
        screen::resize(1024, 768);
      return post(windowResized{});
    }
    fingers::press(0, anywhere());
    suspend();
    clock::shift(later);
    resume();
    fingers::lift(0);
  }

  /// Answers what asks, and else does what the lesson wants.
  void obey() {
    if (APP->currentView->name == "vTitle") return APP->gotoView("vNhood");
    if (const auto p = getActivePopup(); p && (tap(*p, "ok") || tap(*p, "cancel"))) return;
    if (APP->dialogs->dialogs().empty()) {
      followHand();
      return;
    }
    post(typedText{"Bo"});
    tap(*root(), "next");
  }
};

}  // namespace

TEST_CASE("whoever taps at random between the steps still gets through the first play") {
  int first = 1, last = 2;
  if (const char* wanted = std::getenv("TUTORIAL_SEEDS"); wanted && std::sscanf(wanted, "%d-%d", &first, &last) == 1)
    last = first;
  for (int seed = first; seed <= last; ++seed) {
    child c(seed, std::array{"en", "de", "es", "pt"}[static_cast<std::size_t>(seed % 4)]);
    std::string trail;
    for (int turn = 0; turn < 900 && inFirstPlay(); ++turn) {
      // Late in the day it only obeys.
      if (turn < 500 && c.luck.chance(.45))
        c.stray();
      else
        c.obey();
      c.pass(c.luck.between(0, 400));
      if (const std::string now = " " + (c.step().empty() ? APP->currentView->name : c.step()); !trail.ends_with(now))
        trail += now;
    }
    INFO("seed ", seed, ":", trail);
    CHECK_FALSE(inFirstPlay());
    CHECK(c.user().totaleggs == 1);
    CHECK(APP->manager->getHouseByType("standard")->inv.empty());
    APP->gotoView("vHouse");
    c.pass(200);
    CHECK_FALSE(APP->session.intutorial);
  }
}

TEST_CASE("a saved step that is none goes on from the nearest one") {
  const std::pair<json, std::string> marks[] = {{nullptr, "stats"},
                                                {"intro1", "stats"},
                                                {"feedOops", "feed1"},
                                                {"sleepTight", "sleepStart"},
                                                {"endTutorial", "hatchStart"},
                                                {"zebra", "stats"},
                                                {7, "stats"}};
  for (auto& [mark, expected] : marks) {
    newcomer n;
    n.openCare(mark);
    CHECK_MESSAGE(n.step() == expected, mark.dump());
    CHECK(getActivePopup());
  }
}

TEST_CASE_FIXTURE(newcomer, "the question mark goes when only the hatch button is left") {
  openCare("hatchStart");
  REQUIRE(tap(*root(), "ok"));
  pass(1000);
  CHECK(step() == "hatchContinue");
  CHECK_FALSE(gesture::on(*root(), "qmark"));
}

TEST_CASE_FIXTURE(newcomer, "who has a real egg is spared the lessons") {
  APP->manager->createEgg({.name = "Bo", .house = APP->session.house});
  APP->gotoView("vHouse");
  pass(200);
  CHECK((!inFirstPlay() && step().empty()));
}

TEST_CASE_FIXTURE(newcomer, "a backyard without a gift ends the first play, once") {
  int told = 0;
  APP->hear<evtTutorialComplete>([&told] { ++told; });
  APP->gotoView("vBackyard");
  pass(1500);
  key("back");
  pass(500);
  REQUIRE(tap(*root(), "qmark"));
  pass(1500);
  CHECK((told == 1 && !inFirstPlay() && step() == "endTutorial2"));
}

TEST_CASE("developers leaf through the care lesson") {
  newcomer n("en", Application::ENV_DEV);
  n.openCare("feed1");
  for (const auto& [key, reached] :
       {std::pair{"tut_next", "navStart"}, {"tut_next", "bathContinue"}, {"tut_new", "stats"}}) {
    n.key("back");
    n.pass(500);
    REQUIRE(n.tap(*root(), key));
    n.pass(1500);
    CHECK(n.step() == reached);
  }
}
