#include "framework/timestamp.h"
#include <doctest/doctest.h>

using namespace stage;

TEST_CASE("dates of data tables are the player's own time, and the year 0000 is this one") {
  clock::simulate(static_cast<double>(clock::parse("2026-03-10T09:00:00")));
  const auto read = [](const char* text) { return clock::format("%Y-%m-%d %H:%M:%S", makeTimeStamp(text)); };
  CHECK(read("2014-12-25T15:30:10Z") == "2014-12-25 15:30:10");
  CHECK(read("0000-07-04T00:00:00Z") == "2026-07-04 00:00:00");
  CHECK(makeTimeStamp("") == 0);
  clock::reset();
}
