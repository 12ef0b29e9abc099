#include "care/comfort.h"
#include "care/meters/meterbar.h"
#include "care/meters/meterhatch.h"
#include "care/meters/meterhp.h"
#include "withegg.h"

namespace {
template <class M>
std::shared_ptr<M> ticking(typename M::Args a) {
  const auto meter = make<M>(a);
  meter->eachFrame([m = meter.get()] { m->update(); });
  return meter;
}
}  // namespace

TEST_CASE_FIXTURE(withEgg, "a meter's marker changes its colour only at the edge that it crosses") {
  const comfortRange range(egg->spec(eggstat::food));
  const auto bar = ticking<meterBar>({.type = "food"});
  bar->setEgg(egg, eggstat::food);
  const auto coloursTo = [&](double value) {
    egg->setRaw(eggstat::food, value);
    std::string seen;
    for (int i = 0; i < 160; ++i) {
      pass(30);
      if (const char c = bar->showsGreen() ? 'g' : 'r'; !seen.ends_with(c)) seen += c;
    }
    return seen;
  };
  CHECK(coloursTo(range.high) == "g");
  CHECK(coloursTo(range.low) == "g");
  CHECK(coloursTo(range.low + 1000) == "g");
  CHECK(coloursTo(1000) == "gr");
  CHECK(coloursTo(range.high + 500) == "r");
  CHECK(coloursTo(range.low + 1000) == "rg");
}

TEST_CASE_FIXTURE(withEgg, "a change asks for icons that add up to it, from its own meter alone") {
  const auto bar = make<meterBar>({.type = "mood"});
  bar->setEgg(egg, eggstat::mood);
  std::vector<evtEggAttributeChange> asked;
  bar->hear<evtEggAttributeChange>([&](auto& e) { asked.push_back(e); });
  for (auto [delta, count] : {std::pair{100., 1}, {499, 1}, {500, 2}, {-600, 2}, {5000, 15}}) {
    egg->adjust(eggstat::mood, delta);
    REQUIRE(asked.size() == 1);
    CHECK(asked[0].count == count);
    CHECK(asked[0].value * count == doctest::Approx(delta));
    CHECK(asked[0].icon.ends_with(delta > 0 ? "green.png" : "red.png"));
    asked.clear();
  }
  egg->adjust(eggstat::food, 500);
  APP->manager->createEgg({.house = house, .basketid = 2})->adjust(eggstat::mood, 500);
  CHECK(asked.empty());
}

TEST_CASE_FIXTURE(withEgg, "the heartbeat is lit as far as there is health") {
  const auto meter = ticking<meterHP>({});
  meter->setEgg(egg);
  for (auto [hp, lit] : {std::pair{10000., 20}, {5000, 10}, {501, 2}, {1, 1}, {-30, 0}, {99999, 20}}) {
    egg->hp = hp;
    pass(400);
    CHECK(meter->lit() == lit);
  }
}

TEST_CASE_FIXTURE(withEgg, "the countdown gives way to the hatch button of a living egg") {
  for (auto [seconds, text] : {std::pair{200000, "2d07h"},
                               {86400, "1d00h"},
                               {3600, "1h00m"},
                               {3599, "59m59s"},
                               {60, "1m00s"},
                               {59, "59s"},
                               {-5, "0"}})
    CHECK(countdownText(seconds) == text);

  const auto meter = ticking<meterHatch>({});
  meter->setEgg(egg);
  egg->created = wallTime() - egg->bodydata().hatchtime + 2;
  pass(1000);
  CHECK((meter->counting() && !meter->ready()));
  pass(1100);
  CHECK((!meter->counting() && meter->ready()));
  egg->hp = 0;
  pass(1100);
  CHECK((!meter->counting() && !meter->ready()));
}

TEST_CASE_FIXTURE(withEgg, "what keeps an egg from playing, and when it is in a bad way") {
  const auto icons = [&] {
    std::string all;
    for (auto& c : complaintsOf(*egg)) all += c.icon + " ";
    return all;
  };
  egg->hp = 5000;
  egg->setRaw(eggstat::food, comfortRange(egg->spec(eggstat::food)).low);
  CHECK(icons() == "");
  egg->setRaw(eggstat::food, 100);
  CHECK(!inBadWay(*egg));
  egg->setRaw(eggstat::energy, egg->spec(eggstat::energy).max);
  CHECK(inBadWay(*egg));
  egg->setRaw(eggstat::clean1, egg->spec(eggstat::clean).max);
  egg->setRaw(eggstat::clean4, 0);
  egg->hp = 4999;
  CHECK(icons() == "food.png clean.png energyover.png health.png ");
  egg->hp = 5001;
  CHECK(!inBadWay(*egg));
}
