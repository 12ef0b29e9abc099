// The care screen: the way into it from the house, and its busiest frame.
#include <filesystem>
#include "app/app.h"
#include "bench.h"
#include "care/vgame.h"
#include "data/modelegg.h"
#include "framework/inspector.h"
#include "game/game.h"
#include "items/dbmanager.h"
#include "items/inventory.h"
#include "stage/clock.h"
#include "stage/stage.h"

namespace {

/// What this thread spends on the next frames: without a graphics card others fill the triangles.
template <class F>
double drawnFrames(int n, F before) {
  const double begin = bench::spent(CLOCK_THREAD_CPUTIME_ID);
  before();
  for (int i = 0; i < n; ++i) {
    step();
    screen::draw();
    screen::present();
  }
  return bench::spent(CLOCK_THREAD_CPUTIME_ID) - begin;
}

double opening() {
  drawnFrames(20, [] { APP->gotoView("vHouse"); });
  const bool fromHouse = APP->currentView->name == "vHouse";
  const double took = drawnFrames(3, [] { inspector::set("care.egg", 1); });
  return fromHouse && APP->currentView->name == "vGame" ? took : INFINITY;
}

}  // namespace

int main() {
  const auto data = std::filesystem::temp_directory_path() / "tumbkin-bench-carescreen";
  std::filesystem::remove_all(data);
  clock::simulate(1767596400);
  if (!startGame({.assets = GAME_ASSETS, .data = data, .language = "en", .country = "US"})) return 1;
  drawnFrames(10, [] {});
  inspector::set("eggs.new", {{"name", "Bo"}});
  drawnFrames(10, [] { inspector::set("care.egg", 1); });
  const auto frame = [] { return frameTime / 1000; };
  bench::figure("opening the care screen from the house, against one frame", bench::ratio(opening, frame, 10), .5);

  // Playing can't keep the drawer open while the sponge is out; here it is.
  const auto view = std::dynamic_pointer_cast<vGame>(APP->currentView);
  if (!view) return 1;
  view->gotoRoom("bathroom", {.immediate = true});
  drawnFrames(30, [&] { view->inv->selectIdx(1), view->inv->open(); });
  const auto sponge = make<invitem>({.item = APP->items->getItem("clsponge"), .large = true});
  auto scrubbing = [&, strokes = 0]() mutable {
    return drawnFrames(1, [&] {
      view->egg->setRaw(eggstat::clean, 1);
      sponge->x = strokes % 2 ? 430 : 530, sponge->y = 250 + strokes % 7 * 45;
      sponge->update();
      view->inv->ui->postHere(
          drag{.item = sponge, .ev = touch{.x = sponge->x, .y = sponge->y}, .started = ++strokes == 1});
    });
  };
  for (int i = 0; i < 150; ++i) scrubbing();
  bench::figure("a frame of a bath with foam, fleas and the open drawer, against its time",
                bench::ratio(scrubbing, frame), .25);

  endGame();
  std::filesystem::remove_all(data);
  return bench::result();
}
