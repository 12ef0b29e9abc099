#include "minigames/balance/carriedegg.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/layer.h"
#include "minigames/balance/balanceround.h"

carriedEgg::carriedEgg(const Args& a)
    : group({.at = a.at}),
      actor(a.actor),
      home(a.home),
      entry{actor->x,          actor->y,          actor->z,
            actor->ui->xScale, actor->ui->yScale, actor->euiy,
            actor->senabled,   actor->busy,       actor->shadow && actor->shadow->visible},
      playGroup(add<group>({})) {
  home->remove(actor, true);
  playGroup->insert(actor->ui);
  actor->senabled = actor->hearsEggStatus = false;
  actor->busy = true;
  if (actor->shadow) actor->shadow->visible = false;
  putAway();
}

void carriedEgg::restore(double scale) {
  moves().cancel(*actor->ui);
  actor->ui->x = actor->x = entry.x;
  actor->y = entry.y, actor->z = entry.z;
  actor->ui->y = entry.y - entry.z;
  actor->ui->xScale = entry.xScale * scale, actor->ui->yScale = entry.yScale * scale;
  actor->ui->rotation = 0;
  actor->euiy = entry.euiy;
  actor->setRotation(0);
}

void carriedEgg::putAway() {
  if (const auto old = std::exchange(implement, nullptr)) old->destroy();
  restore(EB.eggScale);
  actor->ui->visible = standing = false;
}

void carriedEgg::enter(const balanceRound& round) {
  putAway();
  implement = playGroup->add<image>({.file = round.rules.implement, .at = {.x = AS::w50, .index = 1}});
  implement->y = AS::height + round.rules.implementOffsetY - implement->height() / 2;
  actor->euiy = implement->boundsInParent().top - actor->body->height() + round.rules.eggOffsetY;
  actor->ui->visible = standing = true;
  show(round);
  move(*this, {.y = AS::height - actor->body->contentBounds().top, .time = 300, .delay = 50, .from = true});
}

void carriedEgg::show(const balanceRound& round) {
  actor->eui->rotation = round.lean;
  actor->eui->y = actor->euiy - round.lift();
  implement->rotation = round.hand.angle / EB.implementRotationDivisor;
  const point walk = round.walkOffset();
  playGroup->x = walk.x, playGroup->y = walk.y;
}

void carriedEgg::topple(const balanceRound& round) {
  standing = false;
  const double carriedOn = round.lean + fallTime * round.lastForce / 1000;
  move(*actor->ui, {.x = actor->ui->x + 25 * round.lean / 90,
                    .y = AS::height,
                    .rotation = std::max(-140., std::min(std::copysign(85., round.lean), carriedOn)),
                    .time = fallTime});
}

void carriedEgg::live(const std::string& mood) {
  if (standing)
    actor->update();
  else
    actor->eyes->update();
  actor->setMood(mood);
}

void carriedEgg::onDestroy() {
  if (!actor->destroyed()) {
    restore(1);
    actor->senabled = entry.spring, actor->busy = entry.busy;
    actor->hearsEggStatus = true;
    if (actor->shadow) actor->shadow->visible = entry.shadow;
    home->add(actor);
  }
  group::onDestroy();
}
