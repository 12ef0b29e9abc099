#include "indream.h"

using enum bindleStyle;

namespace {

/// No waves come; the test hangs its own bindles into the sky, where they stay until they are cut.
struct stillDream : inDream {
  stillDream() {
    SM.SLEEPMG_WAVE_TIME_MIN.fill(1000000);
    SM.SLEEPMG_WAVE_TIME_MAX.fill(1000000);
    SM.SLEEPMG_SHEEP_MOVE_FAST = SM.SLEEPMG_SHEEP_MOVE_MEDIUM = SM.SLEEPMG_SHEEP_MOVE_SLOW = 0;
    SM.SLEEPMG_SPAWN_MIN_X_SPEED = SM.SLEEPMG_SPAWN_MAX_X_SPEED = 0;
    fallAsleep();
    pass(100);
    clearSky();
  }
  void clearSky() {
    for (auto& b : std::exchange(room->bindle, {})) b->destroy();
  }
  std::shared_ptr<dreambindle> hang(bindleStyle style, double x = 480) {
    const auto b = room->addBindle(style);
    const point by = point{x, 150} - point{b->sheep->x, b->sheep->y};
    for (auto& part : b->children()) {
      part->x += by.x, part->y += by.y;
      physics::of(*part)->setGravityScale(0);
    }
    b->hear<evtRopeSevered>([it = b.get()] {
      if (it->isReleased() && !it->item->destroyed()) physics::of(*it->item)->setGravityScale(3);
    });
    return b;
  }
  static double heightOf(double segment) { return 150 + 43 * segment; }
  void swipeAcross(double segment, double speed = 2000, double reach = 400) {
    swipe({480 - reach, heightOf(segment)}, {480 + reach, heightOf(segment)}, speed);
  }
};

}  // namespace

TEST_CASE_FIXTURE(stillDream, "a swipe cuts a rope once, at every speed, also where two segments meet") {
  for (const double speed : {90., 300., 1500., 6000., 30000.})
    for (const double segment : {3., 3.5}) {
      CAPTURE(speed);
      CAPTURE(segment);
      const double reach = std::min(400., speed / 2);
      const auto big = hang(BIG);
      swipeAcross(segment, speed, reach);
      CHECK(!big->isReleased());
      CHECK(std::ranges::count(big->rope, 1, &dreambindle::segment::numCuts) == 2);
      swipeAcross(segment, speed, -reach);
      CHECK(big->isReleased());
      clearSky();
    }
}

TEST_CASE_FIXTURE(stillDream, "there and back in one swipe parts a thick rope") {
  const auto big = hang(BIG);
  fingers::press(0, {400, heightOf(3)});
  for (const double x : {560, 400}) {
    CHECK(!big->isReleased());
    fingers::moveTo(0, {x, heightOf(3)});
    pass(66);
  }
  CHECK(big->isReleased());
}

TEST_CASE_FIXTURE(stillDream, "what does not cut") {
  const auto small = hang(SMALL);
  SUBCASE("creeping") { swipeAcross(3, 30, 25); }
  SUBCASE("along the rope") { swipe({480, 500}, {480, heightOf(2)}, 1000); }
  SUBCASE("right under the sheep") { swipeAcross(1.25); }
  SUBCASE("a finger that has rested") {
    fingers::press(0, {300, heightOf(3)});
    pass(SM.SLEEPMG_SWIPE_TIME_OUT + 100);
    fingers::moveTo(0, {600, heightOf(3)});
    pass(100);
  }
  CHECK(!small->isReleased());
}

TEST_CASE_FIXTURE(stillDream, "a sheep goes with the swipe, as hard as the finger is fast") {
  const auto pushOf = [this](double speed, double reach) {
    const auto b = hang(SMALL);
    swipeAcross(0, speed, reach);
    double momentum = 0;
    for (auto& part : b->children()) momentum += physics::of(*part)->velocity().x * physics::of(*part)->mass();
    clearSky();
    return momentum;
  };
  const double gentle = pushOf(600, 100);
  CHECK(gentle > 0);
  CHECK(pushOf(3000, -100) == doctest::Approx(-5 * gentle).epsilon(.1));
}

TEST_CASE_FIXTURE(stillDream, "what the cuts of one swipe are worth") {
  const double small = SM.SLEEPMG_REST_PER_SMALL_BINDLE, trait = SM.SLEEPMG_PERSONALITY_PER_BINDLE;
  const double perfect = SM.SLEEPMG_PERFECT_CUT_MULTIPLIER, match = SM.SLEEPMG_MATCH_MULTIPLIER;
  struct {
    std::vector<std::pair<bindleStyle, int>> cuts;
    double last;
    std::string text;
  } const cases[]{{{{SMALL, 2}}, small, ""},
                  {{{SMALL, 3}}, small * perfect, "{Perfect cut!}"},
                  {{{SMALL, 3}, {BIG, 4}}, SM.SLEEPMG_REST_PER_BIG_BINDLE, ""},
                  {{{SMALL, 2}, {PERSONALITY, 2}, {SMALL, 3}}, small * 3, "{Combo} {x3}"},
                  {{4, {PERSONALITY, 3}}, trait * 4 * match, "{Dream combo} {x4}"}};
  for (auto& c : cases) {
    dreamCombo combo;
    double last = 0;
    for (auto [style, index] : c.cuts) last = combo.count({style, index});
    CHECK(last == c.last);
    CHECK(combo.text() == c.text);
  }
  for (int swipes = 0; swipes < 3; ++swipes) {  // each is a combo of its own
    hang(SMALL);
    swipeAcross(2);
  }
  pass(3000);
  CHECK(gained() == 3 * small);
}

TEST_CASE_FIXTURE(stillDream, "bags that were cut off pay once, whatever comes between") {
  const std::string trait = hang(PERSONALITY, 300)->personality;
  const double before = egg->person[trait];
  hang(SMALL, 600);
  swipeAcross(2);
  REQUIRE(gained() == 0);
  SUBCASE("nothing") {}
  SUBCASE("a suspend") {
    stage::suspend();
    CHECK(gained() > 0);
    stage::resume();
  }
  SUBCASE("another room") { view->gotoRoom("nursery", {.immediate = true}); }
  SUBCASE("another view") { APP->gotoView("vTitle"); }
  pass(3000);
  CHECK(gained() == SM.SLEEPMG_PERSONALITY_PER_BINDLE + SM.SLEEPMG_REST_PER_SMALL_BINDLE);
  CHECK(egg->person[trait] == before + SM.SLEEPMG_PERSONALITY_PER_BINDLE);
}

TEST_CASE_FIXTURE(stillDream, "a bomb takes a quarter back, once, also when the game is suspended before the bang") {
  hang(SMALL, 300);
  hang(BOMB, 600);
  swipeAcross(2);
  REQUIRE(room->playState == svSleepMinigame::STATE_BOMBED);
  const double left = .75 * SM.SLEEPMG_REST_PER_SMALL_BINDLE;
  SUBCASE("played out") {}
  SUBCASE("suspended") {
    stage::suspend();
    CHECK(gained() == left);
    stage::resume();
  }
  pass(6000);
  CHECK(view->curroom == "bedroom");
  CHECK(egg->status == eggstate::idle);
  CHECK(gained() == left);
}

TEST_CASE_FIXTURE(stillDream, "the bang does not wake an egg that has died meanwhile") {
  hang(BOMB);
  swipeAcross(2);
  REQUIRE(room->playState == svSleepMinigame::STATE_BOMBED);
  egg->hp = 0;
  egg->die();
  pass(6000);
  CHECK(egg->status == eggstate::dead);
}

TEST_CASE_FIXTURE(running, "waves keep to their tiers, and a miss forces one small bag or bomb") {
  for (std::size_t t = 0; t < 7; ++t)
    CHECK(SM.SLEEPMG_WAVE_CHANCE_SMALL_REST[t] + SM.SLEEPMG_WAVE_CHANCE_BIG_REST[t] +
              SM.SLEEPMG_WAVE_CHANCE_PERSONALITY[t] + SM.SLEEPMG_WAVE_CHANCE_BOMB[t] ==
          100);
  SM.SLEEPMG_WAVE_NUM_TIERS = 3;
  SM.SLEEPMG_WAVE_SHEEP_NUM_MIN = SM.SLEEPMG_WAVE_SHEEP_NUM_MAX = {2, 3, 4, 5, 6, 7, 8};
  SM.SLEEPMG_WAVE_CHANCE_SMALL_REST.fill(0);
  SM.SLEEPMG_WAVE_CHANCE_BIG_REST.fill(100);
  dreamWaves waves;
  CHECK(waves.step(0).size() == 1);
  CHECK(waves.step(SM.SLEEPMG_WAVE_TIME_MIN[0]).empty());
  std::set<bindleStyle> forced;
  for (int n = 1; n < 60; ++n) {
    if (n % 2) {
      waves.missed();
      waves.missed();
    }
    const double time = n * 4000;
    const auto wave = waves.step(time);
    CHECK(wave.size() == 2u + (time > SM.SLEEPMG_WAVE_TIER_TIME[1]) + (time > SM.SLEEPMG_WAVE_TIER_TIME[2]));
    CHECK(std::ranges::count(wave, BIG, &dreamWaves::spawn::style) == std::ssize(wave) - n % 2);
    if (n % 2) forced.insert(wave.front().style);
  }
  CHECK(forced == std::set{SMALL, BOMB});
}
