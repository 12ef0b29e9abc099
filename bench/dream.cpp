// The dream game's busiest moment: the largest waves of the last tier, none of them cut, and a finger that never rests.
#include <cmath>
#include <filesystem>
#include "app/app.h"
#include "bench.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "game/game.h"
#include "minigames/sleep/sleeptuning.h"
#include "stage/clock.h"
#include "stage/stage.h"

int main() {
  const auto data = std::filesystem::temp_directory_path() / "tumbkin-bench-dream";
  std::filesystem::remove_all(data);
  stage::clock::simulate(1767596400);
  if (!startGame({.assets = GAME_ASSETS, .data = data, .language = "en", .country = "US"})) return 1;
  const auto frames = [](int n) {
    for (int i = 0; i < n; ++i) stage::step();
  };
  frames(10);
  inspector::set("eggs.new", {{"name", "Bo"}});
  inspector::set("care.egg", 1);
  frames(30);
  APP->session.user->setDataTable("Sleepmg", {{"tutorialCompleted", 1}});
  APP->session.egg->setRaw(eggstat::energy, 2000);
  SM.SLEEPMG_WAVE_TIER_TIME.fill(0);
  SM.SLEEPMG_WAVE_SHEEP_NUM_MIN = SM.SLEEPMG_WAVE_SHEEP_NUM_MAX;
  SM.SLEEPMG_WAVE_TIME_MAX = SM.SLEEPMG_WAVE_TIME_MIN;
  SM.SLEEPMG_SLICER_MIN_CUT_SPEED = 1e9;
  inspector::set("care.room", "sleepmg");
  frames(450);

  stage::fingers::press(0, {480, 320});
  const auto swiping = [] {
    const double begin = bench::spent(CLOCK_THREAD_CPUTIME_ID);  // without a graphics card others fill the triangles
    stage::fingers::moveTo(0, {480 + 400 * std::sin(stage::clock::now() / 150), 320});
    stage::step();
    stage::screen::draw();
    stage::screen::present();
    return bench::spent(CLOCK_THREAD_CPUTIME_ID) - begin;
  };
  const double share = bench::ratio(swiping, [] { return stage::frameTime / 1000; });
  const bool busy = inspector::get("dream.state") == "playing" && inspector::get("dream.bindles") >= 8;
  bench::figure("a frame of the dream's busiest wave, drawn, against the time it has", busy ? share : INFINITY, .15);

  endGame();
  std::filesystem::remove_all(data);
  return bench::result();
}
