#include "data/eggmoods.h"
#include "egg/statuspriority.h"
#include "egg/timedqueue.h"
#include "incubator.h"

TEST_CASE_FIXTURE(incubator, "the face speaks for the need that presses most") {
  const eggBody& normal = *findBody("normal");
  struct {
    double food, mood, energy;
    eggstat meter;
  } const cases[] = {
      {7000, 5000, 5000, eggstat::mood},  // all is well
      {4000, 5000, 5000, eggstat::food},  // one is low
      {0, 0, 5000, eggstat::food},        // two cost health, hunger more
      {0, 0, 0, eggstat::food},
      {7000, 4000, 1000, eggstat::energy},  // the first to cost health
      {2000, 2000, 1000, eggstat::energy},
      {9000, 5000, 5000, eggstat::food},  // too much of one
      {9000, 6500, 5000, eggstat::mood},  // too much of two: what lasts longer
  };
  for (auto& c : cases) {
    CAPTURE(c.food);
    CAPTURE(c.mood);
    CAPTURE(c.energy);
    CHECK(prioritizedMeter(c.food, c.mood, c.energy, normal) == c.meter);
  }
  CHECK(prioritizedMeter(0, 5000, 5000, *findBody("phantom")) == eggstat::mood);  // it needs no food
}

TEST_CASE_FIXTURE(incubator, "each tier of a need has its face") {
  const StatSpec& food = findBody("normal")->food;
  struct {
    double value;
    const char* tier;
  } const cases[] = {{12000, "over2"}, {9376, "over2"}, {9375, "over1"}, {8750, "ideal1"},
                     {4001, "ideal1"}, {4000, "low2"},  {0, "low1"}};
  for (auto& c : cases) CHECK(tierOf(food, c.value) == c.tier);

  const eggMood* fed = tierExpression(eggstat::food, "ideal1");
  REQUIRE(fed);
  CHECK(fed->left == eyestate::open);
  CHECK(fed->mouth == mouthstate::cute);
  CHECK(!tierExpression(eggstat::food, "ideal2"));
  CHECK(moodlist().size() == 88);
  CHECK(!findMood("default"));
  REQUIRE(findMood("pokeLeft"));
  CHECK(findMood("pokeLeft")->right == eyestate::opened);
}

TEST_CASE("moods wait for each other on the game clock") {
  std::vector<std::string> shown;
  double gtime = 1000;
  moodengine moods{[&](const std::string& mood) { shown.push_back(mood); }};
  const auto until = [&](double t) {
    for (; gtime < t; gtime += 33) moods.update(gtime);
    return std::exchange(shown, {});
  };
  using row = std::vector<std::string>;
  moods.add(500, "sick").add(500, "default");
  CHECK(until(1500) == row{});
  CHECK(until(1600) == row{"sick"});
  CHECK(until(2000) == row{});
  moods.clear().add(0, "happy");  // also what was taken up
  CHECK(until(2100) == row{"happy"});
  CHECK(until(9000) == row{});
}
