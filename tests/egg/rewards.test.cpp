#include "../data/household.h"
#include "data/events/records.h"

TEST_CASE("Sweet spots pay the house in which the egg stands, also for the time that nobody was there") {
  household h;
  const auto engine = stage::make<statengine>();
  engine->start();
  const auto egg = h.adopt("Bo", 2);
  for (int i = 0; i < bandedStats; ++i) {
    const auto stat = static_cast<eggstat>(i);
    egg->at(stat) = {egg->spec(stat).base, egg->spec(stat).baseidx};
  }
  egg->status = eggstate::idle;
  engine->add(egg);
  std::int64_t before = h.house().coins;
  const auto earned = [&] { return h.house().coins - std::exchange(before, h.house().coins); };

  egg->updated = wallTime();
  stage::clock::shift(3600);
  stage::post(stage::applicationResume{});
  CHECK(earned() == doctest::Approx(4 * 3600 / 31.33).epsilon(.02));

  const auto oneTick = [&] {
    stage::clock::shift(32);
    stage::step();
    stage::step();
    return earned();
  };
  oneTick();
  CHECK(oneTick() == 4);
  h.house().gildBasket(2);
  CHECK(oneTick() == 4 * B.GOLDEN_BASKET_COIN_MULTIPLIER);
  auto claimed = engine->hear<eggStatus>([](eggStatus& e) { e.claimed = true; });
  CHECK(oneTick() == 0);

  stage::post(evtSavesReplacing{});
  CHECK(engine->eggs().empty());
  engine->destroy();
}
