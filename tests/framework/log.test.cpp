#include "framework/log.h"
#include <doctest/doctest.h>
#include <fmt/format.h>
#include "stage/bus.h"

using nlohmann::json;

TEST_CASE("placeholders take the values in their order") {
  CHECK(prints("{} and {}", 1) == "1 and nil");
  CHECK(prints("no place", 1, 2) == "no place");
  CHECK(prints("{}{}{}", "{}", 0.5, true) == "{}0.5true");
  CHECK(prints("{} {}", 1700000000123, 1e15 / 3) == "1700000000123 3.3333333333333e+14");
  CHECK(prints("{} {}", json{1, 2, 3}, json("text")) == "[1,2,3] text");
}

TEST_CASE("any record has a text") {
  struct {
    json value;
    const char* text;
  } cases[] = {
      {json::object(), "[]"},
      {{{"a", 1}}, R"({"a":1})"},
      {{{"1", "x"}, {"2", false}}, R"(["x",false])"},
      {{{"a", {1, nullptr}}, {"b", "t"}}, R"({"a":[1,null],"b":"t"})"},
      {"text", R"("text")"},
      {2.0, R"("2")"},
  };
  for (auto& c : cases) CHECK(serialize(c.value) == c.text);
  CHECK(serialize({{"a", 1}, {"b", 2}, {"c", 3}}, {.ignore = {"a"}, .skip = {"b"}}) == R"({"b":"<skipped>","c":3})");
  json deep = 1;
  for (int i = 0; i < 30; ++i) deep = json::array({deep});
  CHECK(serialize(deep) == fmt::format("{0:[>{2}}\"<reached max depth of {2}>\"{0:]>{2}}", "", 0, 20));
}

TEST_CASE("texts are split, durations read as hours, minutes and seconds") {
  using pieces = std::vector<std::string>;
  CHECK(split("a,b,c", ",") == pieces{"a", "b", "c"});
  CHECK(split("a,b,c", ",", 2) == pieces{"a", "b"});
  CHECK(split("a{}", "{}") == pieces{"a", ""});
  CHECK(split("a", ",") == pieces{"a"});
  CHECK(formatSeconds(4000) == "01:06:40");
  CHECK(formatSeconds(59.9) == "00:00:59");
  CHECK(formatSeconds(500000) == "99:99:99+");
}

TEST_CASE("messages below the level are not heard, errors always are") {
  const auto span = std::make_shared<stage::spanOfLife>();
  std::vector<std::string> heard;
  stage::applicationBus().add<lvLogEvent>(span, [&](lvLogEvent& e) { heard.push_back(e.key + e.message); });
  const auto level = std::exchange(Log::debugLevel, logLevel::error);
  const bool printed = std::exchange(Log::printToTerminal, false);
  Log::warn("no");
  Log::error("yes {}", 1);
  Log::debugLevel = logLevel::info;
  Log::debug("no");
  Log::logk(logLevel::info, "remote:", "yes {}", 2);
  Log::debugLevel = level;
  Log::printToTerminal = printed;
  span->lasts = false;
  CHECK(heard == std::vector<std::string>{"yes 1", "remote:yes 2"});
}
