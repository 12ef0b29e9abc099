#include "seasons/dancingeggoverlay.h"
#include "app/app.h"
#include "data/eggmanager.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"

namespace {

constexpr double slideTime = 200, hopTime = 300;
constexpr int columns[] = {0, -1, 1, -2, 2, -3};  // from the middle, by the rank of the costume

}  // namespace

DancingEggOverlay::DancingEggOverlay(const Args& a) : qvSpriteBase(a) {
  loadEggList(APP->manager->costumedEggs());
  hiding = AS::h100 + 1.5 * std::max(0., ui->height());
  ui->x = AS::w50, ui->y = hiding;
  ui->visible = ui->touchable = false;
}

void DancingEggOverlay::loadEggList(const std::vector<costumedEgg>& list) {
  for (std::size_t n = std::min(list.size(), std::size(columns)); n-- > 0;) {
    const auto dancer =
        getFreshActor(APP->manager->home.eggs.at(list[n].eggid),
                      {.nospinner = true, .at = {.parent = ui, .x = columns[n] * AS::w10, .scale = .3}});
    dancer->update();
    dancer->setMood("trickOrTreat");
    const moveArgs hop{.time = hopTime,
                       .delay = columns[n] % 2 ? hopTime / 2 : 0,
                       .ease = ease::thereAndBack,
                       .repeats = 0,
                       .by = true};
    moveArgs up = hop, wider = hop;
    up.y = -dancer->eui->height() / 2;
    wider.scale = .8;
    move(*dancer->eui, up);
    move(*dancer->shadow, wider);
  }
}

void DancingEggOverlay::raise() {
  if (knocks++ > 0) return;
  ui->visible = true;
  sliding.cancel();
  sliding = move(*ui, {.y = AS::h100, .time = slideTime});
}

void DancingEggOverlay::lower() {
  if (--knocks > 0) return;
  sliding.cancel();
  sliding = move(*ui, {.y = hiding, .time = slideTime, .onComplete = [this] { ui->visible = false; }});
}
