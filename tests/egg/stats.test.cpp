#include "incubator.h"

namespace {

/// One settled change of a stat from a value that the engine sees for the first time.
struct settling : incubator {
  std::shared_ptr<modelEgg> egg = adopt();
  WatchedEgg watched{egg};

  void change(eggstat stat, double from, double delta) {
    egg->at(stat) = {from, 0};
    egg->hp = 10000;
    applyPoints(watched, stat, delta);
    updateStep(watched, stat);
  }
};

/// An egg type with effects in all its bands.
struct touchy : incubator {
  eggBody& body = const_cast<eggBody&>(*findBody("normal"));  // the next fixture reads the tables anew
  std::shared_ptr<modelEgg> egg;
  WatchedEgg watched;

  touchy() {
    const auto step = [](double val, double mood, double health) { return StatStep{val, "mood", mood, 5, health, 10}; };
    body.food = {.max = 100, .base = 60, .baseidx = 3, .decay = -1, .decayrate = 60};
    body.food.steps = {step(100, 1, -1), step(80, -2, -3), step(60, 0, 0),
                       step(40, -4, -5), step(20, -6, -7), step(0, -8, -9)};
    egg = adopt();
    watched.model = egg;
    egg->at(eggstat::mood) = {5000, 0};
  }
};

}  // namespace

TEST_CASE_FIXTURE(settling, "a value lies in the band that begins at its edge next to the sweet spot") {
  const StatSpec& food = egg->bodydata().food;
  const std::pair<double, int> bands[] = {{14000, 1}, {10000, 1}, {9999, 2}, {8750, 2}, {8749, 3}, {7500, 3}, {5001, 3},
                                          {5000, 4},  {2501, 4},  {2500, 5}, {1, 5},    {0, 6},    {-25, 6}};
  for (auto& [value, band] : bands) {
    CAPTURE(value);
    CHECK(getStep(food, value) == band);
  }
}

TEST_CASE_FIXTURE(settling, "settled changes of the normal egg") {
  struct {
    eggstat stat;
    double from, delta, value;
    int step;
    double lost;
  } const cases[] = {
      {eggstat::food, 5010, -25, 4985, 4, 0},   {eggstat::food, 0, -25, 0, 6, 6.62},
      {eggstat::mood, 0, -14.28, 0, 7, 1.88},   {eggstat::energy, 0, -66.67, 0, 5, 1.83},
      {eggstat::food, 9000, 5000, 10000, 1, 0}, {eggstat::clean2, 10, -50, 0, 6, 2 * 3.73},
      {eggstat::food, 25, -25, 25, 5, 0},  // a change that ends at exactly 0 waits for the next one
  };
  for (auto& c : cases) {
    CAPTURE(nameOf(c.stat));
    CAPTURE(c.from);
    CAPTURE(c.delta);
    change(c.stat, c.from, c.delta);
    CHECK(egg->at(c.stat).value == c.value);
    CHECK(egg->at(c.stat).step == c.step);
    CHECK(10000 - egg->hp == doctest::Approx(c.lost));
  }
  CHECK(watched.now(eggstat::food) == 0);
  applyPoints(watched, eggstat::food, -25);
  updateStep(watched, eggstat::food);
  CHECK(egg->at(eggstat::food).value == 0);
  CHECK(10000 - egg->hp == doctest::Approx(6.62));
}

TEST_CASE_FIXTURE(touchy, "the way through a band costs health and pulls at another stat") {
  // The same egg goes on from case to case.
  struct {
    double to, mood, health;
  } const way[] = {
      {70, 0, 0},                         // the sweet spot
      {93, 2 * -2, 1 * -3},               // 13 into the over band: two units of 5, one of 10
      {98, 1 * -2, 0},                    // within it
      {103, 1 * -2 + 0, 1 * -3 + 0},      // the rest of it, and 3 beyond the top
      {70, 0, 0},                         // towards the sweet spot nothing happens
      {15, 4 * -4 + 1 * -6, 2 * -5 + 0},  // a whole band, and 5 into the next
      {8, 1 * -6, 1 * -7},
      {-12, 2 * -6 + 2 * -8, 1 * -7 + 1 * -9},  // the rest, and 12 below the bottom
      {60, 0, 0},
  };
  egg->at(eggstat::food) = {60, 0};
  for (auto& c : way) {
    CAPTURE(c.to);
    const double mood = watched.now(eggstat::mood), health = egg->hp, from = egg->at(eggstat::food).value;
    applyPoints(watched, eggstat::food, c.to - from);
    updateStep(watched, eggstat::food);
    CHECK(watched.now(eggstat::mood) - mood == doctest::Approx(c.mood));
    CHECK(egg->hp - health == doctest::Approx(c.health));
  }
}

TEST_CASE_FIXTURE(settling, "dirt and soap go to the cleanest zone unless one is named") {
  const auto zones = [&] {
    std::array<double, 4> all{};
    for (int i = 1; i <= 4; ++i) all[static_cast<std::size_t>(i - 1)] = watched.now(cleanZone(i));
    return all;
  };
  using four = std::array<double, 4>;
  const double values[] = {3000, 5000, 5000, 1000};
  for (int i = 1; i <= 4; ++i) egg->at(cleanZone(i)).value = values[i - 1];
  applyPoints(watched, eggstat::clean, -20);
  CHECK(zones() == four{3000, 4980, 5000, 1000});
  applyPoints(watched, eggstat::clean, -20);
  CHECK(zones() == four{3000, 4980, 4980, 1000});
  applyPoints(watched, eggstat::clean4, 500);
  CHECK(zones() == four{3000, 4980, 4980, 1500});
  for (int i = 1; i <= 4; ++i) watched.waiting(cleanZone(i)) = 0;
  applyPoints(watched, eggstat::clean, 500);
  CHECK(zones() == four{});
}
