#include "framework/fields.h"
#include <doctest/doctest.h>
#include "framework/inspector.h"

namespace {
struct coat {
  std::string kind;
  std::vector<int> sizes;
  template <class F>
  void fields(F& f) {
    f("kind", kind);
    f("sizes", sizes);
  }
};
struct egg {
  double price = 0;
  int eyes = 2;
  bool shiny = false;
  stage::color tint;
  std::optional<coat> wears;
  std::map<std::string, coat> closet;
  template <class F>
  void fields(F& f) {
    f("price", price);
    f("shiny", shiny);
    f("tint", tint);
    f.maybe("eyes", eyes);
    f.maybe("wears", wears);
    f.maybe("closet", closet);
  }
};

/// What is wrong with a record; "" when it can be read.
std::string fault(const char* changes) {
  json record = json::parse(R"({"price": 5000, "shiny": true, "tint": [1, 0.5, 0]})");
  record.merge_patch(json::parse(changes));
  egg e;
  try {
    fieldReader::read(record, e, "eggs.json");
  } catch (const dataError& d) {
    return d.what();
  }
  return "";
}
}  // namespace

TEST_CASE("a record is read field by field, and a fault is named with its place") {
  egg e;
  const json record = json::parse(R"({"price": 2.5, "shiny": true, "tint": [1, 0.5, 0], "eyes": 3, "wears": null,
                                     "closet": {"old": {"kind": "hat", "sizes": [1, 2]}}})");
  fieldReader::read(record, e, "eggs.json");
  CHECK(e.price == 2.5);
  CHECK(e.tint == stage::color{1, .5f, 0, 1});
  CHECK(e.closet.at("old").sizes == std::vector<int>{1, 2});
  CHECK(fieldWriter::write(e)["closet"] == record["closet"]);

  for (auto& [changes, what] : std::map<const char*, std::string>{
           {R"({})", ""},
           {R"({"price": null})", "eggs.json.price: is missing"},
           {R"({"price": "much"})", "eggs.json.price: should be a number"},
           {R"({"eyes": 2.5})", "eggs.json.eyes: should be a whole number"},
           {R"({"colour": 1})", "eggs.json.colour: is not known here"},
           {R"({"tint": [1]})", "eggs.json.tint: should be a colour: three or four numbers from 0 to 1"},
           {R"({"closet": {"new": {"kind": "hat", "sizes": [1, true]}}})",
            "eggs.json.closet.new.sizes[2]: should be a number"}})
    CHECK(fault(changes) == what);
}

TEST_CASE("offered values are found and changed by their path") {
  static json house = json::parse(R"({"coins": 5, "eggs": [{"name": "Bo"}, {"name": "Mo"}]})");
  inspector::offer(
      "house", [] { return house; }, [](auto& where, auto& value) { inspector::put(house, where, value); });
  inspector::offer("fixed", [] { return 1; });
  CHECK(inspector::get("house.eggs.2.name") == "Mo");
  inspector::set("house.eggs.1.name", "Jo");
  inspector::set("house.garden.trees", 3);
  CHECK(house["eggs"][0]["name"] == "Jo");
  CHECK(house["garden"]["trees"] == 3);
  for (const char* wrong : {"house.eggs.3", "house.eggs.0", "nothing", ""}) CHECK_THROWS(inspector::get(wrong));
  CHECK_THROWS(inspector::set("fixed", 2));
  CHECK_THROWS(inspector::set("house.eggs.3.name", "Lo"));
}
