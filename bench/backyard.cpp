// The fullest backyard: 96 creatures, each with a gift.
#include <cstdlib>
#include <filesystem>
#include "app/app.h"
#include "bench.h"
#include "data/modelhouse.h"
#include "framework/inspector.h"
#include "game/game.h"
#include "places/yard/vbackyard.h"
#include "places/yard/yardscene.h"
#include "stage/clock.h"
#include "stage/stage.h"

namespace {

void frames(int n) {
  for (int i = 0; i < n; ++i) stage::step();
}

/// What this thread spends: without a graphics card others fill the triangles.
template <class F>
double own(F f) {
  const double begin = bench::spent(CLOCK_THREAD_CPUTIME_ID);
  f();
  return bench::spent(CLOCK_THREAD_CPUTIME_ID) - begin;
}

}  // namespace

int main() {
  const auto data = std::filesystem::temp_directory_path() / "tumbkin-bench-backyard";
  std::filesystem::remove_all(data);
  stage::clock::simulate(1767596400);
  if (!startGame({.assets = GAME_ASSETS, .data = data, .language = "en", .country = "US"})) return 1;
  frames(10);
  inspector::set("yards", 96);
  for (auto& yard : APP->session.house->backyard)
    for (auto& critter : yard.critters) critter->hasreward = true;
  APP->gotoView("vBackyard");
  frames(60);
  if (APP->currentView->name != "vBackyard") return 1;

  const auto frame = [] { return stage::frameTime / 1000; };
  const auto standing = [] {
    return own([] {
      stage::step();
      stage::screen::draw();
      stage::screen::present();
    });
  };
  bench::figure("a frame of the fullest yard, drawn, against the time it has", bench::ratio(standing, frame), .05);

  const auto leafing = [] {
    yardScene& scene = *std::static_pointer_cast<vBackyard>(APP->currentView)->scene;
    const double took = own([&] { scene.switchYard(scene.currentYard() % modelHouse::yardMax + 1); });
    frames(20);
    return took;
  };
  bench::figure("fetching the next yard's creatures and gifts, against one frame", bench::ratio(leafing, frame, 14),
                .05);

  endGame();
  std::filesystem::remove_all(data);
  return bench::result();
}
