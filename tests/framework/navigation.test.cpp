#include "framework/olderapplication.h"
#include "onstage.h"

namespace {

std::vector<std::string> happened;
int alive = 0;

struct page : qvViewBase {
  page(const viewArgs& a, std::string n, double t) : qvViewBase(a), letter(std::move(n)), time(t), mode(a.as<int>()) {
    ++alive;
    happened.push_back("+" + letter);
  }
  void update() override { ++updates; }
  void onStart() override {
    wait([this] { startDone(); });
  }
  void onStop() override {
    wait([this] { stopDone(); });
  }
  void onDestroy() override {
    --alive;
    happened.push_back("-" + letter);
    qvViewBase::onDestroy();
  }
  void wait(std::function<void()> f) {
    if (time > 0)
      after(time, f);
    else
      f();
  }
  const std::string letter;
  const double time;
  const int mode;
  int updates = 0;
};

struct game : onStage {
  std::shared_ptr<qvApplicationBase> app;
  game() {
    for (const char* n : {"A", "B", "C"}) viewEntry(n, [n](auto& a) { return makeFrom<page>(a, n, 0.); });
    for (const char* n : {"Slow", "Slower"}) viewEntry(n, [n](auto& a) { return makeFrom<page>(a, n, 200.); });
    begin();
  }
  void begin() {
    if (app) app->destroy();
    stage::close();
    app = makeFrom<qvApplicationBase>(applicationOptions{.entry = "A"});
    frames(5);
    happened.clear();
  }
  page& now() { return dynamic_cast<page&>(*app->currentView); }
  std::string past() const {
    std::string all;
    for (auto& h : app->history.entries()) all += h.view;
    return all;
  }
};

}  // namespace

TEST_CASE_FIXTURE(game, "going to views and back") {
  struct {
    std::vector<std::string> ways;
    std::string view, history;
  } const cases[] = {
      {{"B", "C"}, "C", "ABC"},
      {{"B", "C", "PREV"}, "B", "AB"},
      {{"B", "C", "PREV", "PREV"}, "A", "A"},
      {{"B", "A", "PREV"}, "B", "AB"},
      {{"B", "B", "PREV"}, "A", "A"},
      {{"PREV", "nowhere"}, "A", "A"},
      {{"Slow", "B", "Slower", "PREV", "C"}, "C", "ASlowBC"},
  };
  for (auto& c : cases)
    for (const bool atOnce : {false, true}) {  // a way that begins during a change waits for its turn
      CAPTURE(c.view);
      CAPTURE(c.history);
      CAPTURE(atOnce);
      begin();
      for (auto& w : c.ways) {
        app->gotoView(w);
        if (!atOnce) frames(20);
      }
      frames(100);
      CHECK(now().letter == c.view);
      CHECK(past() == c.history);
      CHECK(now().viewState() == qvViewBase::ON);
      CHECK_FALSE(app->changingView());
      CHECK(alive == 1);
      CHECK(app->uui->count() == 1);
    }
}

TEST_CASE_FIXTURE(game, "the old view goes before the new one comes, unless it needs time") {
  using log = std::vector<std::string>;
  app->gotoView("B");
  CHECK(happened == log{"-A", "+B"});
  frames(3);
  app->gotoView("Slow");
  frames(20);
  happened.clear();
  const auto old = app->currentView;
  app->gotoView("C");
  const int before = dynamic_cast<page&>(*old).updates;
  frames(3);
  CHECK(happened == log{"+C"});
  CHECK(old->viewState() == qvViewBase::STOP);
  CHECK(dynamic_cast<page&>(*old).updates == before + 3);
  CHECK(now().updates == 3);
  frames(10);
  CHECK(happened == log{"+C", "-Slow"});
}

TEST_CASE_FIXTURE(game, "an application chooses how it gets from view to view") {
  app->destroy();
  stage::close();
  std::string ways;
  const auto how = [&ways](char letter) {
    return [&ways, letter](const transitionArgs& t) {
      ways += letter + t.vin;
      return make<qvBreakTransition>(t);
    };
  };
  const applicationOptions chosen{.entry = "A", .defaultTransition = how('d')};
  app = makeFrom<qvApplicationBase>(chosen);
  frames(5);
  app->gotoView("B", {}, how('o'));
  frames(5);
  app->gotoView("C");
  frames(5);
  CHECK(ways == "dAoBdC");
  CHECK(now().letter == "C");
  app->destroy();
  const auto older = make<qvl1000::qvApplicationBase>(chosen);
  CHECK(ways == "dAoBdCdA");
  older->destroy();
}

TEST_CASE_FIXTURE(game, "going back shows a view as it was opened, or as the caller says") {
  app->gotoView("B", {.more = 7});
  app->gotoView("C");
  app->gotoView("PREV");
  frames(20);
  CHECK(now().mode == 7);
  app->gotoView("C");
  app->gotoView("PREV", {.more = 8});
  frames(20);
  CHECK(now().mode == 8);
}

TEST_CASE_FIXTURE(game, "time away and pauses do not reach the game clock; updaters may leave while they are called") {
  struct counter : updater {
    std::function<void()> then;
    int calls = 0;
    void update() override {
      ++calls;
      if (then) then();
    }
  };
  const auto first = std::make_shared<counter>(), second = std::make_shared<counter>(),
             third = std::make_shared<counter>();
  for (auto& c : {first, second, third}) CHECK(app->addUpdater(c));
  CHECK_FALSE(app->addUpdater(second));
  first->then = [&] {
    app->removeUpdater(first);
    app->removeUpdater(second);
  };
  frames(2);
  CHECK(first->calls == 1);
  CHECK(second->calls == 0);
  CHECK(third->calls == 2);

  const double begun = app->gtime;
  app->suspendApp();
  frames(100);
  CHECK(third->calls == 2);
  app->resumeApp();
  frames(1);
  CHECK(app->idiff == doctest::Approx(frameTime));
  app->pauseGame();
  frames(10);
  CHECK(app->gtime == doctest::Approx(begun + frameTime));
  CHECK(third->calls == 13);
}

TEST_CASE_FIXTURE(game, "the older application opens its first view at once and remembers every way") {
  app->destroy();
  stage::close();
  const auto older = make<qvl1000::qvApplicationBase>({.entry = "A"});
  CHECK(older->currentView);
  struct {
    const char *way, *view;
    std::size_t history;
  } const cases[] = {{"B", "B", 2},    {"B", "B", 3},    {"PREV", "B", 2},
                     {"PREV", "A", 1}, {"PREV", "A", 1}, {"NEXT", "A", 1}};
  for (auto& c : cases) {
    frames(5);
    older->gotoView(c.way);
    CHECK(dynamic_cast<page&>(*older->currentView).letter == c.view);
    CHECK(older->history.size() == c.history);
  }
  frames(5);
  older->pauseGame();
  const double now = older->gtime;
  frames(5);
  CHECK(older->gtime == now);
  older->destroy();
}
