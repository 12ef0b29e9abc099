#include "fixture.h"

using namespace stage;

namespace {
struct bell {
  int rings = 0;
};
struct named : group {
  named(std::string n, std::string& l, const place& at) : group({.at = at}), name(std::move(n)), log(l) {}
  void onDestroy() override {
    log += name;
    group::onDestroy();
  }
  std::string name;
  std::string& log;
};
}  // namespace

TEST_CASE("A handler may end its own object, its group or the whole view, and still return") {
  enum ways { timing, frame, event, touching, completing };
  for (int way : {timing, frame, event, touching, completing})
    for (int depth : {0, 1, 2}) {
      CAPTURE(way);
      CAPTURE(depth);
      bareStage s;
      const auto view = make<group>();
      const auto panel = make<group>({.at = {.parent = view}});
      auto button = bareStage::plate(100, 100, 50, panel);
      const std::weak_ptr<node> seen = button;
      const std::shared_ptr<node> victims[] = {button, panel, view};
      const std::weak_ptr<node> victim = victims[depth];
      std::string log;
      auto end = [log = &log, victim, me = button.get()] {
        *log += "a";
        victim.lock()->destroy();
        victim.lock()->destroy();
        *log += me->destroyed() && me->x == 100 ? "b" : "?";  // the memory is still there
      };
      auto never = [&] { log += "!"; };
      if (way == timing) {
        button->after(10, end);
        button->after(10, never);
      }
      if (way == frame) {
        button->eachFrame(end);
        button->eachFrame(never);
      }
      if (way == event) {
        button->hear<bell>(end);
        button->hear<bell>(never);
      }
      if (way == touching) {
        button->onTouch([&](touch&) {
          end();
          return true;
        });
        button->onTouch([&](touch&) {
          never();
          return true;
        });
      }
      if (way == completing) {
        button->move(*button, {.x = 100, .time = 10, .onComplete = end});
        button->tween({.time = 10, .onComplete = never});
      }
      button.reset();
      if (way == event) post(bell{});
      if (way == touching) fingers::press(0, {100, 100});
      s.frames(3);
      CHECK(log == "ab");
      for (auto& v : victims) const_cast<std::shared_ptr<node>&>(v).reset();
      stage::step();
      CHECK(seen.expired());
    }
}

TEST_CASE("A group ends with all that is in it, the last first and each once") {
  bareStage s;
  std::string log;
  const auto view = makeFrom<named>("v", log, place{});
  const auto inner = makeFrom<named>("i", log, place{.parent = view});
  makeFrom<named>("1", log, place{.parent = inner});
  makeFrom<named>("2", log, place{.parent = inner});
  const auto free = makeFrom<named>("f", log, place{.parent = view});
  view->take(*free);
  const auto body = make<group>({.at = {.parent = view}});
  body->owner = makeFrom<named>("o", log, place{.loose = true});
  inner->destroy();
  CHECK(log == "i21");
  view->destroy();
  CHECK(log == "i21vo");
  CHECK(!free->destroyed());
  make<group>({.at = {.parent = view}});  // what is made into an ended group ends at once
  CHECK(view->count() == 0);
}

TEST_CASE("Timers fire in the order of their times, then of their making, and never inside the call that made them") {
  bareStage s;
  const auto g = make<group>();
  std::string log;
  auto say = [&](const char* c) { return [&log, c] { log += c; }; };
  g->after(20, say("c"));
  g->after(1, say("a"));
  timer doomed = g->after(30, say("x"));
  g->after(20, [&] {
    log += "d";
    g->after(0, say("f"));
    doomed.cancel();
  });
  g->after(15, say("b"));
  const auto ended = make<group>();
  ended->after(5, say("x"));
  ended->destroy();
  CHECK(log.empty());
  stage::step();
  CHECK(log == "abcd");
  stage::step();
  CHECK(log == "abcdf");

  log.clear();
  g->every(100, say("3"), 2);
  timer fast = g->every(1, say("."));
  s.frames(3);
  CHECK(log == "...3");  // 100 ms are exactly three frames; no timer fires twice in one
  fast.cancel();
  s.frames(30);
  CHECK(log == "...33");
}

TEST_CASE("Listeners are called in their order; who comes or goes meanwhile does not confuse the rest") {
  bareStage s;
  const auto g = make<group>();
  std::string log;
  listener third;
  g->hear<bell>([&](bell& b) {
    log += "1";
    if (++b.rings == 1) post(b);  // one within another
    third.cancel();
    g->hear<bell>([&] { log += "n"; });
  });
  g->hear<bell>([&] { log += "2"; });
  third = g->hear<bell>([&] { log += "3"; });
  bell b;
  post(b);
  CHECK(log == "1122");
  CHECK(b.rings == 2);
  g->destroy();
  post(b);
  CHECK(log == "1122");
}

TEST_CASE("Moves read their start after the delay and end at their target") {
  bareStage s;
  const auto g = make<group>();
  const auto n = bareStage::plate(0, 0, 10, g);
  std::string log;
  n->move(*n, {.x = 100, .time = 200, .delay = 100, .onStart = [&] { log += "s"; }, .onComplete = [&] { log += "e"; }});
  n->move(*n, {.y = 30, .time = 300, .by = true});
  n->move(*n, {.alpha = 0, .time = 300, .from = true});
  CHECK(n->alpha == 0);
  n->x = 40;
  s.frames(3);
  CHECK(log == "s");
  CHECK(n->x == doctest::Approx(40));
  s.frames(3);
  CHECK(n->x == doctest::Approx(70));
  s.frames(3);
  CHECK(log == "se");
  CHECK(n->x == 100);
  CHECK(n->y == doctest::Approx(30));
  CHECK(n->alpha == 1);

  int rounds = 0;
  n->move(*n, {.rotation = 90, .time = 100, .ease = ease::thereAndBack, .repeats = 0, .onRepeat = [&] { ++rounds; }});
  s.frames(9);
  CHECK(rounds == 3);
  CHECK(n->rotation == doctest::Approx(0));
}

TEST_CASE("A move that is cancelled, or whose object or owner ends, never completes") {
  struct {
    std::string how;
    std::function<void(group&, node&, moveHandle&)> stop;
    bool goesOn;
  } const cases[] = {
      {"handle", [](group&, node&, moveHandle& m) { m.cancel(); }, false},
      {"object", [](group&, node& n, moveHandle&) { moves().cancel(n); }, false},
      {"tag", [](group&, node&, moveHandle&) { moves().cancel("tag"); }, false},
      {"another tag", [](group&, node&, moveHandle&) { moves().cancel("other"); }, true},
      {"all inside", [](group& g, node&, moveHandle&) { moves().cancelInside(g); }, false},
      {"all inside but those with the tag", [](group& g, node&, moveHandle&) { moves().cancelInside(g, "tag"); }, true},
      {"the object ends", [](group&, node& n, moveHandle&) { n.destroy(); }, false},
      {"the owner ends", [](group& g, node&, moveHandle&) { g.destroy(); }, false},
  };
  for (auto& c : cases) {
    CAPTURE(c.how);
    bareStage s;
    const auto owner = make<group>();
    const auto n = bareStage::plate(0, 0, 10, owner);
    bool done = false;
    moveHandle m = owner->move(*n, {.x = 90, .time = 100, .tag = "tag", .onComplete = [&] { done = true; }});
    stage::step();
    c.stop(*owner, *n, m);
    CHECK(m.running() == c.goesOn);
    s.frames(5);
    CHECK(done == c.goesOn);
    CHECK(n->x == doctest::Approx(c.goesOn ? 90 : 30));
  }
}
