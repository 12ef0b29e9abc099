#include "stage/notices.h"
#include <doctest/doctest.h>
#include "../freshfolders.h"
#include "stage/clock.h"
#include "stage/report.h"
#include "stage/stage.h"

using namespace stage;

TEST_CASE("notifications are shown at their time and survive the program") {
  const freshFolders here;
  clock::simulate(1'700'000'000);
  notices::takeNoted();  // those of other tests
  notices::start();
  notices::schedule(30, {"second", 1, {{"critter", "a1b2c"}}});
  const int first = notices::schedule(10, {"first", 1});
  const int gone = notices::schedule(20, {"cancelled", 1});
  notices::schedule(3600, {"much later", 2});
  notices::cancel(gone);

  for (int i = 0; i < 12 * framesPerSecond; ++i) step();
  CHECK(notices::badge() == 1);
  std::vector<std::string> shown;
  for (auto& n : notices::takeNoted())
    if (n.shown) shown.push_back(n.alert);
  CHECK(shown == std::vector<std::string>{"first"});

  notices::start();  // as the next run does
  REQUIRE(notices::scheduled().size() == 2);
  CHECK(notices::scheduled()[0].alert == "second");
  CHECK(notices::scheduled()[0].custom["critter"] == "a1b2c");
  CHECK(notices::schedule(1, {"new"}) > first);
  clock::shift(60);
  notices::showDue();
  CHECK(notices::scheduled().size() == 1);

  clock::shift(7200);
  notices::start();  // what came due while the game was closed has passed
  CHECK(notices::scheduled().empty());
  notices::schedule(5, {"again"});
  notices::cancelAll();
  notices::start();
  CHECK(notices::scheduled().empty());

  files::write(here.documents() / "device/notices.json", R"([{"alert": "far", "id": 2147483647, "due": 9999999999}])");
  notices::start();
  CHECK(notices::schedule(5, {"next"}) > 0);

  files::write(here.documents() / "device/notices.json", "[{\"alert\": 5}, ");
  notices::start();
  CHECK(notices::scheduled().empty());

  std::filesystem::remove_all(here.documents());  // as if their disk had gone
  notices::schedule(5, {"not kept"});
  CHECK_FALSE(std::filesystem::exists(here.documents()));
  close();
}

TEST_CASE("the notification that started the game comes as a text") {
  const auto n = notices::fromText(R"({"alert": "Come back!", "custom": {"comeback": 2}})");
  REQUIRE(n);
  CHECK(n->custom["comeback"] == 2);
  for (const char* broken : {"", "[]", "{\"badge\": 1}", "{\"alert\": 7}"}) CHECK_FALSE(notices::fromText(broken));
}

TEST_CASE("A name gives the terminal no orders") {
  CHECK(forTerminal("\x1b[31mJosé\x7f\xc2\x9b!\n") == "?[31mJosé?\xc2\xb7!\n");
}
