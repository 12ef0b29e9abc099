#include "fixture.h"

using namespace stage;

TEST_CASE_FIXTURE(shownStage, "A game that quits is suspended first, and its frames come to an end") {
  suspend();
  resume();
  CHECK(SDL_IsScreenSaverEnabled());  // the computer's screen may darken again
  std::string log;
  const auto g = make<group>();
  g->hear<applicationStart>([&] { log += "start "; });
  g->hear<applicationSuspend>([&] { log += "suspend "; });
  g->hear<applicationExit>([&] { log += "exit "; });
  g->after(100, [] { quit(); });
  g->after(134, [&] { log += "late "; });
  run();
  CHECK(log == "start suspend exit ");
}

TEST_CASE_FIXTURE(bareStage, "Everything stands still while the game is suspended") {
  std::string log;
  const auto g = make<group>();
  root()->onTouch([&](touch& t) {
    log += "bmec"[int(t.phase)];
    return true;
  });
  g->every(1, [&] { log += "."; });
  fingers::press(0, {10, 10});
  frames(1);
  suspend();
  frames(5);
  resume();
  frames(1);
  CHECK(log == "b.c.");
}

TEST_CASE_FIXTURE(bareStage, "Leaning gives the gravity vector of a device that is held so") {
  struct {
    double across, along, x, y, z;
  } const cases[] = {{0, 0, -1, 0, 0}, {30, 0, -.866, -.5, 0}, {-45, 0, -.707, .707, 0}, {0, -35, -.819, 0, .574}};
  const auto g = make<group>();
  std::vector<accelerometer> felt;
  g->hear<accelerometer>([&](accelerometer& a) { felt.push_back(a); });
  tilt::setFrequency(30);
  for (auto& c : cases) {
    tilt::lean(c.across, c.along);
    frames(1);
    CHECK(felt.back().xGravity == doctest::Approx(c.x).epsilon(.001));
    CHECK(felt.back().yGravity == doctest::Approx(c.y).epsilon(.001));
    CHECK(felt.back().zGravity == doctest::Approx(c.z).epsilon(.001));
  }
  tilt::setFrequency(10);
  felt.clear();
  pressKey({.name = "space"});
  frames(30);
  CHECK(felt.size() == 10);
  CHECK(std::count_if(felt.begin(), felt.end(), [](auto& a) { return a.isShake; }) == 1);
}

TEST_CASE_FIXTURE(bareStage, "The wall clock can be set, runs with the frames and reads dates") {
  const auto then = clock::parse("2026-03-10T09:00:00");
  CHECK(clock::format("%Y-%m-%d %H:%M:%S", then) == "2026-03-10 09:00:00");
  clock::simulate(double(then));
  frames(60);
  CHECK(clock::wall() == then + 2);
  clock::shift(3600);
  CHECK(clock::wall() == then + 3602);
  for (const char* wrong : {"", "soon", "2026-13-01", "2026-03-10T09", "2026-03-10T09:00:00!"})
    CHECK(clock::parse(wrong) == 0);
}

TEST_CASE("Dice fall alike on every machine, and within their bounds") {
  dice d(1);
  std::string thrown;
  for (int i = 0; i < 12; ++i) thrown += std::to_string(d.whole(1, 6));
  CHECK(thrown == "253665342525");
  bool low = false, high = false;
  for (int i = 0; i < 1000; ++i) {
    const auto n = d.whole(-2, 2);
    REQUIRE((n >= -2 && n <= 2));
    low = low || n == -2, high = high || n == 2;
  }
  CHECK(low);
  CHECK(high);
  CHECK(d.whole(5, 5) == 5);
}

TEST_CASE_FIXTURE(shownStage, "The window can be closed while every frame takes too long") {
  int done = 0;
  const auto g = make<group>();
  g->eachFrame([&] {
    SDL_Delay(40);
    SDL_Event e{.type = SDL_QUIT};
    if (++done == 2) SDL_PushEvent(&e);
    if (done == 20) quit();
  });
  run();
  CHECK(done < 10);
}

TEST_CASE_FIXTURE(bareStage, "Arrow keys lean the device for as long as they are held") {
  const auto g = make<group>();
  accelerometer felt;
  g->hear<accelerometer>([&](accelerometer& a) { felt = a; });
  const auto key = [&](const char* name, bool down) {
    pressKey({.name = name, .down = down});
    frames(30);
  };
  key("down", true);
  CHECK(std::atan2(-felt.zGravity, -felt.xGravity) * 57.3 >= 70);
  key("down", false);
  key("left", true);
  key("right", true);
  key("right", false);
  CHECK(felt.yGravity > .7);
  g->hear<keyEvent>([](keyEvent& k) { k.taken = true; });
  key("left", false);
  CHECK(felt.xGravity == doctest::Approx(-1));
}

TEST_CASE_FIXTURE(shownStage, "Only the mouse button that is the finger lifts it") {
  std::string log;
  root()->onTouch([&](touch& t) {
    log += "bmec"[int(t.phase)];
    return true;
  });
  const auto mouse = [](Uint8 which, bool down) {
    SDL_Event e{};
    e.button = {.type = down ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP, .button = which, .state = down};
    SDL_PushEvent(&e);
  };
  mouse(SDL_BUTTON_LEFT, true);
  for (const Uint8 other : {Uint8{SDL_BUTTON_MIDDLE}, Uint8{SDL_BUTTON_RIGHT}}) {
    mouse(other, true);
    mouse(other, false);
  }
  root()->after(1, [&] {
    log += ".";
    mouse(SDL_BUTTON_LEFT, false);
  });
  root()->after(100, [] {
    for (const SDL_FingerID touch : {7, 8})  // one after the other, each is the first finger
      for (const Uint32 type : {SDL_FINGERDOWN, SDL_FINGERUP}) {
        SDL_Event e{};
        e.tfinger = {.type = type, .fingerId = touch, .x = .5f, .y = .5f};
        SDL_PushEvent(&e);
      }
  });
  root()->after(300, [] { quit(); });
  run();
  CHECK(log == "b.ebebe");
}

TEST_CASE_FIXTURE(shownStage,
                  "A finger that was down during a click, and is never heard of again, makes way for the next") {
  std::string log;
  root()->onTouch([&](touch& t) {
    log += "bmec"[int(t.phase)];
    return true;
  });
  SDL_Event lost{}, press{}, release{}, next{}, lifted{};
  lost.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 7, .x = .5f, .y = .5f};
  press.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .state = SDL_PRESSED};
  release.button = {.type = SDL_MOUSEBUTTONUP, .button = SDL_BUTTON_LEFT};
  next.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 8, .x = .5f, .y = .5f};
  lifted.tfinger = {.type = SDL_FINGERUP, .fingerId = 8, .x = .5f, .y = .5f};
  for (SDL_Event* e : {&lost, &press, &release, &next, &lifted}) SDL_PushEvent(e);
  root()->after(100, [] { quit(); });
  run();
  CHECK(log == "bcbebe");
}

TEST_CASE_FIXTURE(shownStage, "A button that was let go outside, unheard, is let go when the mouse comes back") {
  std::string log;
  root()->onTouch([&](touch& t) {
    log += "bmec"[int(t.phase)];
    return true;
  });
  SDL_Event press{}, release{}, enter{};
  press.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .state = SDL_PRESSED};
  release.button = {.type = SDL_MOUSEBUTTONUP, .button = SDL_BUTTON_LEFT};
  enter.window = {
      .type = SDL_WINDOWEVENT, .windowID = SDL_GetWindowID(screen::window()), .event = SDL_WINDOWEVENT_ENTER};
  for (SDL_Event* e : {&press, &enter}) SDL_PushEvent(e);
  root()->after(50, [&] {
    log += ",";
    SDL_PushEvent(&release);  // of the next press, which is kept back
  });
  root()->after(500, [&] {
    log += ".";
    for (SDL_Event* e : {&press, &enter, &release}) SDL_PushEvent(e);  // let go inside, as soon as it is back
  });
  root()->after(700, [] { quit(); });
  run();
  CHECK(log == "bc,be.be");
}
