#include <climits>
#include <cstdio>
#include <cstdlib>
#include "carer.h"

// EGGTABLE=1 prints how every type fares.
TEST_CASE_FIXTURE(
    carer, "every egg type can be brought to hatching, none lives without care, and the dear ones want more of it") {
  const bool table = std::getenv("EGGTABLE");
  if (table)
    std::printf("%-10s %7s %7s %5s | four visits a day: %6s %6s %7s | one: %6s | left alone\n", "type", "price",
                "hatches", "diff.", "health", "coins", "meters", "health");
  auto types = lookupTypes();
  std::stable_sort(types.begin(), types.end(), [](auto& a, auto& b) { return priceOf(a) < priceOf(b); });
  const eggBody* cheaper = nullptr;
  for (auto& type : types) {
    const eggBody& body = *findBody(type);
    if (body.tutorial) continue;
    const childhood often = bringUp(type, {8, 13, 18, 22}), seldom = bringUp(type, {20});
    const double dies = forget(type);
    if (table)
      std::printf("%-10s %7d %6.0fh %5.1f | %25.0f%% %6.0f %5.1f/d | %10.0f%% | dies after %.1f days\n", type.c_str(),
                  priceOf(type), body.hatchtime / hour, body.difficulty, 100 * often.health, often.earned,
                  often.care / (body.hatchtime / day), 100 * seldom.health, dies);
    CAPTURE(type);
    CHECK(often.health > .7);
    CHECK(dies < 4);
    if (body.difficulty <= 2) CHECK(seldom.health > .5);
    CHECK(seldom.alive);
    if (body.difficulty >= 3.5) CHECK(seldom.health < .8);
    if (type == "normal" || type == "golden") continue;  // the first egg of all, and the one that is nearly given away
    if (cheaper) {
      CHECK(body.hatchtime >= cheaper->hatchtime);
      CHECK(body.difficulty >= cheaper->difficulty);
    }
    cheaper = &body;
  }
}

TEST_CASE_FIXTURE(incubator, "kinds of creature are an egg type and a personality") {
  CHECK(lookupEggTypeAndPersonality("cloudnerdy") == eggKind{5, 4});
  CHECK(lookupEggTypeAndPersonality("normalnormal") == eggKind{2, 1});
  CHECK(lookupEggTypeAndPersonality("tutorial") == eggKind{1, 1});
  CHECK(lookupEggTypeAndPersonality("nobody") == eggKind{0, 1});
  CHECK(idFromEggTypeAndPersonality({1, 3}) == "tutorial");
  CHECK(idFromEggTypeAndPersonality({3, 2}) == "firecute");
  for (eggKind wrong :
       {eggKind{0, 1}, eggKind{24, 1}, eggKind{-5, 1}, eggKind{3, 7}, eggKind{3, 0}, eggKind{INT_MIN, INT_MIN}})
    CHECK(idFromEggTypeAndPersonality(wrong) == "");
}

TEST_CASE_FIXTURE(incubator, "the seashell egg loses its good mood as its shell dries out") {
  const auto egg = adopt("seashell");
  engine->add(egg);
  const auto moodFromShellAt = [&](double value) {
    const double before = egg->stat(eggstat::mood);
    egg->adjust(eggstat::clean1, value - egg->stat(eggstat::clean1));
    for (int i = 0; i < 2; ++i) stage::step();
    return egg->stat(eggstat::mood) - before;
  };
  for (int i = 0; i < 2; ++i) stage::step();
  CHECK(moodFromShellAt(9000) == 0);
  CHECK(moodFromShellAt(4100) == 0);
  CHECK(moodFromShellAt(1000) == -600);
}
