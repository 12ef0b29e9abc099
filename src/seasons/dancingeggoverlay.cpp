#include "seasons/dancingeggoverlay.h"
#include "app/app.h"
#include "data/eggmanager.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"

namespace {

constexpr double slideTime = 200, hopTime = 300;
/// By the rank of the costume, in tenths of the width: the best under the bowl, and none over the host's badge.
constexpr int columns[] = {3, 2, 4, 1, 5, 0};

}  // namespace

DancingEggOverlay::DancingEggOverlay(const Args& a) : qvSpriteBase(a) {
  loadEggList(APP->manager->updateCostumedEggList());
  hiding = AS::h100 + 1.5 * std::max(0., ui->height());
  ui->x = AS::w50, ui->y = hiding;
  ui->visible = ui->touchable = false;
}

void DancingEggOverlay::loadEggList(const std::vector<costumedEgg>& list) {
  for (std::size_t n = std::min(list.size(), std::size(columns)); n-- > 0;) {
    const double x = (columns[n] + .5) * AS::w10 - AS::w50;
    const auto dancer = getFreshActor(APP->manager->home.eggs.at(list[n].eggid),
                                      {.nospinner = true, .at = {.parent = ui, .x = x, .scale = .3}});
    dancer->update();
    dancer->setMood("trickOrTreat");
    const moveArgs hop{
        .time = hopTime, .delay = columns[n] % 2 ? 0 : hopTime / 2, .ease = ease::hop, .repeats = 0, .by = true};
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
