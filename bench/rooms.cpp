// What the busiest rooms cost the game itself. Their pixels count in scenes.cpp.
#include <cmath>
#include "app/app.h"
#include "care/vgame.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/inspector.h"
#include "ingame.h"
#include "items/dbmanager.h"
#include "items/inventory.h"
#include "minigames/balance/balanceround.h"
#include "minigames/balance/scrollingbackground.h"
#include "minigames/sleep/sleeptuning.h"
#include "places/yard/vbackyard.h"
#include "places/yard/yardscene.h"

namespace {

using bench::figure, bench::frames, bench::oneFrame, bench::ratio;

/// What this thread spends on `before` and the next frames.
double drawnFrames(
    int n, const std::function<void()>& before = [] {}) {
  return bench::own([&] {
    before();
    for (int i = 0; i < n; ++i) {
      step();
      bench::paint();
    }
  });
}

void toTheEgg() {
  inspector::set("eggs.new", {{"name", "Bo"}});
  drawnFrames(30, [] { inspector::set("care.egg", 1); });
}

/// 96 creatures, each with a gift.
void backyard() {
  const bench::game running;
  inspector::set("yards", 96);
  for (auto& yard : APP->session.house->backyard)
    for (auto& critter : yard.critters) critter->hasreward = true;
  APP->gotoView("vBackyard");
  frames(60);
  yardScene& scene = *dynamic_cast<vBackyard&>(*APP->currentView).scene;
  figure("a frame of the fullest yard, drawn, against the time it has", ratio([] { return drawnFrames(1); }, oneFrame),
         .05);

  const auto leafing = [&] {
    const double took = bench::own([&] { scene.switchYard(scene.currentYard() % modelHouse::yardMax + 1); });
    frames(20);
    return took;
  };
  figure("fetching the next yard's creatures and gifts, against one frame", ratio(leafing, oneFrame, 14), .05);
}

void careScreen() {
  const bench::game running;
  toTheEgg();
  const auto opening = []() -> double {
    drawnFrames(20, [] { APP->gotoView("vHouse"); });
    const bool fromHouse = APP->currentView->name == "vHouse";
    const double took = drawnFrames(3, [] { inspector::set("care.egg", 1); });
    return fromHouse && APP->currentView->name == "vGame" ? took : INFINITY;
  };
  figure("opening the care screen from the house, against one frame", ratio(opening, oneFrame, 10), .5);

  // Playing can't keep the drawer open while the sponge is out; here it is.
  vGame& view = dynamic_cast<vGame&>(*APP->currentView);
  view.gotoRoom("bathroom", {.immediate = true});
  drawnFrames(30, [&] {
    view.inv->selectIdx(1);
    view.inv->open();
  });
  const auto sponge = make<invitem>({.item = APP->items->getItem("clsponge"), .large = true});
  auto scrubbing = [&, strokes = 0]() mutable {
    return drawnFrames(1, [&] {
      view.egg->setRaw(eggstat::clean, 1);
      sponge->x = strokes % 2 ? 430 : 530, sponge->y = 250 + strokes % 7 * 45;
      sponge->update();
      view.inv->ui->postHere(
          drag{.item = sponge, .ev = touch{.x = sponge->x, .y = sponge->y}, .started = ++strokes == 1});
    });
  };
  for (int i = 0; i < 150; ++i) scrubbing();
  figure("a frame of a bath with bubbles, fleas and the open drawer, against its time", ratio(scrubbing, oneFrame),
         .25);
}

/// The largest waves of the last tier, none of them cut, and a finger that never rests.
void dream() {
  const bench::game running;
  toTheEgg();
  APP->session.user->setDataTable("Sleepmg", {{"tutorialCompleted", 1}});
  APP->session.egg->setRaw(eggstat::energy, 2000);
  SM.SLEEPMG_WAVE_TIER_TIME.fill(0);
  SM.SLEEPMG_WAVE_SHEEP_NUM_MIN = SM.SLEEPMG_WAVE_SHEEP_NUM_MAX;
  SM.SLEEPMG_WAVE_TIME_MAX = SM.SLEEPMG_WAVE_TIME_MIN;
  SM.SLEEPMG_SLICER_MIN_CUT_SPEED = 1e9;
  inspector::set("care.room", "sleepmg");
  frames(450);

  fingers::press(0, {480, 320});
  const auto swipe = [] { fingers::moveTo(0, {480 + 400 * std::sin(clock::now() / 150), 320}); };
  const double share = ratio([&] { return drawnFrames(1, swipe); }, oneFrame);
  const bool busy = inspector::get("dream.state") == "playing" && inspector::get("dream.bindles") >= 8;
  figure("a frame of the dream's busiest wave, drawn, against the time it has", busy ? share : INFINITY, .15);
}

/// Egg balance at full speed: a whole frame against nothing but the drawing of its landscape.
void road() {
  const bench::game running(true);
  balanceRound fastest("hard");
  fastest.hand.pace = 1;
  const auto road = make<scrollingBackground>({.settings = EB.road, .speed = fastest.walkingSpeed()});
  const auto still = make<group>();
  for (auto* name : {"mg_eb_background_bottom", "mg_eb_background_top"})
    still->add<image>({.file = balanceArt(name), .at = {.x = 480, .y = 280}});
  const auto show = [&](bool moving) {
    road->visible = moving, still->visible = !moving;
    road->speed = moving ? fastest.walkingSpeed() : 0;
    step();
    bench::paint();
  };
  figure("the road at full speed, against drawing its meadow and sky",
         ratio([&] { show(true); }, [&] { show(false); }, 400), 2.5);
}

}  // namespace

int main() {
  for (auto* measure : {backyard, careScreen, dream, road}) measure();
  return bench::result();
}
