// Egg balance's road at full speed: a whole frame against nothing but the drawing of its landscape.
#include <SDL2/SDL.h>
#include <cstdlib>
#include "bench.h"
#include "game/game.h"
#include "minigames/balance/balanceround.h"
#include "minigames/balance/scrollingbackground.h"
#include "stage/picture.h"

namespace {

void frame() {
  static const auto wait = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
  step();
  screen::draw();
  SDL_RenderFlush(screen::renderer());
  wait();
}

double againstStillLandscape() {
  balanceRound fastest("hard");
  fastest.hand.pace = 1;
  const auto road = make<scrollingBackground>({.settings = EB.road, .speed = fastest.walkingSpeed()});
  const auto still = make<group>();
  for (auto* name : {"mg_eb_background_bottom", "mg_eb_background_top"})
    still->add<image>({.file = balanceArt(name), .at = {.x = 480, .y = 280}});
  const auto show = [&](bool moving) {
    road->visible = moving, still->visible = !moving;
    road->speed = moving ? fastest.walkingSpeed() : 0;
    frame();
  };
  return bench::ratio([&] { show(true); }, [&] { show(false); }, 400);
}

}  // namespace

int main() {
  std::string folder = std::filesystem::temp_directory_path() / "tumbkinXXXXXX";
  stage::clock::simulate(1.8e9);  // the same trees in every run
  if (!mkdtemp(folder.data()) || !startGame({.assets = GAME_ASSETS, .data = folder, .gallery = true})) return 1;
  picture::patient = true;
  for (int i = 0; i < 30; ++i) step();
  for (auto& shown : root()->children()) shown->visible = false;
  bench::figure("the road at full speed, against drawing its meadow and sky", againstStillLandscape(), 2.5);
  endGame();
  std::filesystem::remove_all(folder);
  return bench::result();
}
