#include <filesystem>
#include "incubator.h"

namespace {

constexpr double hour = 3600, day = 24 * hour;

struct runningEngine : incubator {
  std::shared_ptr<modelEgg> egg = adopt();
  void frames(int n) {
    while (n-- > 0) stage::step();
  }
  /// Everything in its sweet spot.
  void content() {
    for (int i = 0; i < bandedStats; ++i) {
      const auto stat = static_cast<eggstat>(i);
      egg->at(stat) = {egg->spec(stat).base, egg->spec(stat).baseidx};
    }
  }
};

}  // namespace

TEST_CASE_FIXTURE(runningEngine, "an absence ends where a watched egg would stand") {
  for (const char* type : {"normal", "cloud", "monster", "snow", "knit"}) {
    CAPTURE(type);
    const auto seen = adopt(type), unseen = adopt(type);
    WatchedEgg watched{seen}, away{unseen};
    eggNews news;
    int coins = 0;
    for (double t = 0; t <= 20 * hour; ++t) coins += stepEgg(watched, monday + t, news);
    CHECK(catchUp(away, monday + 20 * hour) == doctest::Approx(coins).epsilon(.01));
    CHECK(unseen->hp == doctest::Approx(seen->hp).epsilon(.01));
    for (int i = 0; i < bandedStats; ++i) {
      const auto stat = static_cast<eggstat>(i);
      CHECK(unseen->at(stat).value == doctest::Approx(seen->at(stat).value).epsilon(.02));
      CHECK(unseen->at(stat).step == seen->at(stat).step);
    }
  }
}

TEST_CASE_FIXTURE(runningEngine, "an egg that is left too long dies at its time, not when it is found") {
  content();
  away(egg, 30 * day);
  CHECK(egg->status == eggstate::dead);
  REQUIRE(egg->deathtime);
  CHECK(*egg->deathtime == doctest::Approx(monday + 3.13 * day).epsilon(1e-5));
  frames(3);
  CHECK(!engine->has(*egg));
  engine->add(egg);
  CHECK(!engine->has(*egg));

  const auto practice = adopt("tutorial");
  away(practice, 30 * day);
  frames(3);
  CHECK(practice->at(eggstat::food).value == 2500);
  CHECK(!practice->isDead());
}

TEST_CASE_FIXTURE(runningEngine, "sweet spots are rewarded one by one, but not asleep") {
  std::vector<int> rewards;
  auto paid = engine->hear<eggStatus>([&](const eggStatus& e) {
    if (e.reward) rewards.push_back(e.reward);
  });
  const auto tick = [&] {
    stage::clock::shift(32);
    frames(2);
    return std::exchange(rewards, {});
  };
  using row = std::vector<int>;
  content();
  engine->add(egg);
  frames(60);
  rewards.clear();
  CHECK(tick() == row{4});
  egg->adjust(eggstat::food, 2000);
  CHECK(tick() == row{3});
  egg->adjust(eggstat::clean3, -3000);
  CHECK(tick() == row{2});
  egg->sleep();
  CHECK(tick() == row{});

  engine->remove(*egg);
  egg = adopt("ghost");  // can't get dirty, and is paid for that, too
  for (const auto s : {eggstat::food, eggstat::mood, eggstat::energy})
    egg->at(s) = {egg->spec(s).base, egg->spec(s).baseidx};
  engine->add(egg);
  tick();
  CHECK(tick() == row{4});
}

TEST_CASE_FIXTURE(runningEngine, "a sleeping egg rests until it has all its energy") {
  bool forced = true;
  auto woke = engine->hear<evtEggAwakened>([&](const evtEggAwakened& e) { forced = e.forced; });
  content();
  egg->at(eggstat::energy).value = 5000;
  engine->add(egg);
  egg->sleep();
  away(egg, 2 * hour);
  CHECK(egg->status == eggstate::sleeping);
  CHECK(egg->at(eggstat::energy).value ==
        doctest::Approx(5000 + 2 * hour / B.sleepEnergyTick * B.sleepEnergyGain).epsilon(.01));
  CHECK(egg->at(eggstat::food).value == 7500);
  away(egg, 2.2 * hour);
  CHECK(egg->status == eggstate::idle);
  CHECK(!forced);
  CHECK(egg->at(eggstat::food).value >= 7400);
}

TEST_CASE_FIXTURE(runningEngine, "a clock that was set back stops an egg until its time has come again") {
  std::vector<bool> locks;
  auto heard = engine->hear<eggStatus>([&](const eggStatus& e) {
    if (e.locked) locks.push_back(*e.locked);
  });
  content();
  engine->add(egg);
  const auto values = [&] { return egg->at(eggstat::food).value + egg->at(eggstat::mood).value; };
  const auto resume = [&](double seconds) {
    stage::clock::shift(seconds);
    stage::post(stage::applicationResume{});
    frames(2);
  };
  egg->updated = wallTime();
  resume(-hour);
  CHECK(locks == std::vector{true});
  const double before = values();
  stage::clock::shift(hour / 2);
  frames(2);
  CHECK(values() == before);
  stage::clock::shift(hour);
  frames(2);
  CHECK(locks == std::vector{true, false});
  CHECK(values() < before);

  egg->updated = wallTime();
  resume(-hour);
  CHECK(egg->isLocked());
  resume(1);
  CHECK(!egg->isLocked());
}

TEST_CASE_FIXTURE(runningEngine, "records with impossible numbers are mended") {
  egg->sweettick = 0;
  egg->foodupdate = 5;
  egg->moodupdate = 1e300;
  egg->updated = -1e15;
  egg->hp = 1e12;
  egg->at(eggstat::mood) = {1e30, 77};
  egg->at(eggstat::clean2) = {-4, -9};
  int coins = 0;
  auto paid = engine->hear<eggStatus>([&](const eggStatus& e) { coins += e.reward; });
  engine->add(egg);
  frames(60);
  stage::clock::shift(5 * 60);
  frames(60);
  CHECK(coins < 4 * 60);
  CHECK(egg->hp <= egg->bodydata().maxhp);
  CHECK(egg->at(eggstat::mood).value == doctest::Approx(7140).epsilon(.01));
  CHECK(egg->at(eggstat::mood).step == 2);
  CHECK(egg->at(eggstat::food).value < 2500);
  CHECK(egg->foodupdate > wallTime());

  const auto ancient = adopt();
  ancient->created = ancient->updated = -1e18;  // no step would bring it nearer to the present
  engine->add(ancient);
  CHECK(ancient->updated == wallTime());
}

TEST_CASE_FIXTURE(runningEngine, "a change waits for the next frame") {
  const std::vector eggs{stage::make<modelEgg>({})};
  engine->add(eggs[0]);
  frames(2);
  const double food = eggs[0]->at(eggstat::food).value;
  eggs[0]->adjust(eggstat::food, -500);
  CHECK(eggs[0]->stat(eggstat::food) == food - 500);
  CHECK(eggs[0]->at(eggstat::food).value == food);
  frames(1);
  CHECK(eggs[0]->at(eggstat::food).value == food - 500);

  for (const auto stat : {eggstat::food, eggstat::clean})
    eggs[0]->set(stat, 0);  // waits on, until perfect health takes its place
  frames(1);
  eggs[0]->resetAttributes();
  frames(60);
  CHECK(eggs[0]->at(eggstat::food).value > 8000);
  CHECK(eggs[0]->stat(eggstat::clean4) > 8000);
}
