#include "../fulldisk.h"
#include "../game/running.h"
#include "framework/inspector.h"
#include "framework/localizer.h"
#include "places/nhood/vnhood.h"
#include "stage/sound.h"
#include "ui/addondialog.h"
#include "ui/button.h"

TEST_CASE("the neighbourhood's music goes on where it stopped") {
  running game({.language = "en", .country = "US"}, {"vTitle", "vElsewhere"});
  const auto go = [&](const std::string& view, double seconds) {
    APP->gotoView(view);
    game.pass(1000 * seconds);
  };
  const auto left = [&](bool rewind) {
    double seconds = 0;
    stage::sound::play("sound/musicnhood2.ogg", {.channel = 4, .rewind = rewind});
    for (; stage::sound::playing(4); ++seconds) game.pass(1000);
    return seconds;
  };
  go("vNhood", 20);
  go("vElsewhere", 5);
  CHECK(!stage::sound::playing(4));
  go("vNhood", 10);
  go("vElsewhere", 1);
  const double rest = left(false), whole = left(true);
  CHECK(whole - rest == doctest::Approx(30).epsilon(.05));
}

TEST_CASE("a house that can't be saved is not built, and the player is told") {
  running game;
  const auto tap = [&](point at) {
    fingers::press(0, at);
    fingers::lift(0);
    game.pass(600);
  };
  const auto newest = [] {
    REQUIRE(!APP->dialogs->dialogs().empty());
    return APP->dialogs->dialogs().back();
  };
  for (const char* told : {"notificationMessage", "eggLaunchMessage"}) setLSItem(told, 1);
  inspector::set("B.nhoodExpandHouses", true);
  game.user().sess("tutAll", "done");
  APP->session.houseidx = 5;
  APP->gotoView("vNhood");
  game.pass(1500);
  tap({480, 240});
  tap(newest()->buttons.back().button->contentBounds().centre());
  stage::typeText("Bo's");
  {
    game.user().more["weight"] = std::string(9000, 'x');
    const fullDisk disk(8000);
    tap({776, 408});
  }
  CHECK(newest()->title == L("dialogErrorTitle"));
  CHECK(static_cast<vNhood&>(*APP->currentView).slots.size() == 5);
  CHECK(APP->manager->houses().size() == 3);
  game.restart(1);
  CHECK(APP->manager->houses().size() == 3);
}
