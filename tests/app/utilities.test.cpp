#include <doctest/doctest.h>
#include <sstream>
#include "../freshfolders.h"
#include "app/leakdetection.h"
#include "app/mathx.h"
#include "app/tprint.h"
#include "framework/localizer.h"
#include "framework/timestamp.h"

TEST_CASE("steps, signs and angles") {
  using std::numbers::pi;
  const std::pair<double, double> cases[] = {
      {math::sgn(-3), -1},
      {math::sgn(0), 0},
      {math::dist(1, 1, 4, -3), 5},
      {math::approach(1, 2, 5), 2},
      {math::approach(3, 2, -.5), 2.5},
      {math::normalizeAngle(3 * pi), pi},
      {math::normalizeAngle(-pi), pi},
      {math::normalizeAngle(-pi / 2), -pi / 2},
      {math::angleDifference(.1, 2 * pi - .1), .2},
      {math::angleDifference(pi, 0), 0},
      {math::approachAngle(.1, 2 * pi - .1, .05), .05},
  };
  for (auto& [is, should] : cases) CHECK(is == doctest::Approx(should));

  const std::vector<int> all{1, 2, 3};
  std::set<int> chosen;
  for (int i = 0; i < 100; ++i) chosen.insert(math::choose(all));
  CHECK(chosen == std::set{1, 2, 3});
}

TEST_CASE("the memory report tells the change since its tag was last seen") {
  const freshFolders folders(GAME_ASSETS);
  localizer().load("en");
  memStats("vHouse", 5000, 200);
  memStats("vNhood", 9000, 900);
  CHECK(memStats("vHouse", 3500, 212) == R"(printMemStats() -- vHouse
---- MEMORY STATS ----------------------------------------
   -1,500 KiB - MEM (3,500 KiB)
       12 KiB - VMEM (212 KiB)
----------------------------------------------------------
)");
}

TEST_CASE("a record is printed with what lies in it") {
  std::ostringstream out;
  tprint(nlohmann::json::parse(R"({"egg": {"name": "Bo", "wears": [7]}, "hp": 2.5})"), 0, out);
  CHECK(out.str() == "egg\t:\n  name=\"Bo\"\n  wears\t:\n    0=7\nhp=2.5\n");
}

TEST_CASE("the device's distance from UTC") {
  const char* const zone = std::getenv("TZ");
  const std::string before = zone ? zone : "";
  setenv("TZ", "XXX+3:30", 1);  // west of Greenwich
  tzset();
  const auto [sign, hours, minutes] = getCurrentTimeOffset();
  zone ? setenv("TZ", before.c_str(), 1) : unsetenv("TZ");
  tzset();
  CHECK(sign + hours + ":" + minutes == "-03:30");
}
