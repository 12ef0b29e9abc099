#include "../game/running.h"
#include "stage/sound.h"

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
