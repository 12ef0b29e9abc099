#include "framework/unittests.h"
#include "stage/clock.h"

std::vector<unitTest> qvUnitTestMap::createData() {
  using json = nlohmann::json;
  using done = std::function<void()>;
  const auto sum = [](int expected) {
    return [expected](qvUnitTests& t, json&, const done& d) {
      t.assertThat(1 + 1 == expected, "1+1 does not equal " + std::to_string(expected));
      d();
    };
  };
  const auto setup = [](qvUnitTests&, json& data, const done& d) {
    data["number"] = stage::random().whole(1, 5);
    d();
  };
  const auto check = [](qvUnitTests& t, json& data, const done& d) {
    t.assertThat(data["number"] <= 3, "the number is not 1, 2 or 3");
    d();
  };
  const auto breakdown = [](qvUnitTests&, json& data, const done& d) {
    data.erase("number");
    d();
  };
  return {{.name = "Sample tests",
           .tests = {{.name = "passes", .fn = sum(2)},
                     {.name = "fails", .fn = sum(3)},
                     {.name = "Shared data",
                      .tests = {{.name = "setup", .fn = setup},
                                {.name = "first check", .fn = check},
                                {.name = "second check", .fn = check},
                                {.name = "breakdown", .fn = breakdown}}}}}};
}
