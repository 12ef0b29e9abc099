#include "../framework/onstage.h"
#include "../freshfolders.h"
#include "app/app.h"
#include "app/store.h"
#include "game/game.h"
#include "stage/sound.h"

namespace {

/// The whole game, on new saves.
struct inGame : freshFolders {
  inGame() : freshFolders(GAME_ASSETS) {
    store() = {};
    REQUIRE(startGame({.assets = GAME_ASSETS, .data = base, .language = "en", .country = "US"}));
    pass(1);
  }
  ~inGame() {
    endGame();
    store() = {};
  }
  void pass(double seconds) {
    for (int n = static_cast<int>(seconds * stage::framesPerSecond); n > 0; --n) stage::step();
  }
  void go(const std::string& view, double stay) {
    APP->gotoView(view);
    pass(stay);
  }
};

}  // namespace

TEST_CASE("the neighbourhood's music goes on where it stopped") {
  inGame game;
  const std::string tune = "sound/musicnhood2.ogg";
  const auto left = [&](bool rewind) {
    double seconds = 0;
    stage::sound::play(tune, {.channel = 4, .rewind = rewind});
    for (; stage::sound::playing(4); ++seconds) game.pass(1);
    return seconds;
  };
  game.go("vNhood", 20);
  game.go("vGallery", 5);
  CHECK(!stage::sound::playing(4));
  game.go("vNhood", 10);
  game.go("vGallery", 1);
  const double rest = left(false), whole = left(true);
  CHECK(whole - rest == doctest::Approx(30).epsilon(.05));
}
