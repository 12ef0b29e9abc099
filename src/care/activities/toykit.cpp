#include "care/activities/toykit.h"
#include "app/app.h"
#include "care/nav/supernav.h"
#include "care/vgame.h"
#include "egg/tumbkinactor.h"
#include "items/itembase.h"
#include "ui/parts/parts.h"
#include "ui/radialmenu.h"

void showFace(tumbkinactor& actor, const std::string& mood) {
  actor.engine.clear();
  actor.setMood(mood);
  actor.busy = true;
}

void faceBack(tumbkinactor& actor, double ms) {
  actor.engine.clear();
  actor.setMood("default", ms);
}

void watchItem(tumbkinactor& actor, point at) {
  actor.eyeFollow(at);
  showFace(actor, "surprised");
}

bool droppedOn(const tumbkinactor& actor, const itemDrag& e) {
  return e.phase == touch::ended && e.item->item->owns() && actor.isOver(*e.item->ui, *e.item->item->def);
}

bool isOver(const invitem& tile, const invitem& target) {
  const point way = target.ui->toContent({}) - tile.ui->toContent({});
  return std::ranges::any_of(tile.item->def->hit, [&](const hitCircle& mine) {
    return std::ranges::any_of(target.item->def->hit, [&](const hitCircle& other) {
      return (way + point{other.dx - mine.dx, other.dy - mine.dy}).length() < mine.r + other.r;
    });
  });
}

void emitFromItem(qv2DLayer& into, const ItemDef& item, point at) {
  if (!item.partdat) return;
  const itemParticles& p = *item.partdat;
  const auto count = static_cast<double>(anyOf(p.countmin, p.countmax));
  if (count <= 0) return;
  into.emit({.classes = p.classes,
             .rate = p.rate,
             .count = count,
             .x = at.x,
             .y = at.y,
             .forMin = {p.forMin},
             .forMax = {p.forMax},
             .gMin = vector3{p.gMin},
             .gMax = vector3{p.gMax}});
}

bool menuShows(const vGame& host) {
  return host.nav && (host.nav->isOpen() || host.nav->radialmenu->state() == radialmenu::opening);
}

void deadline::in(double ms) { at = APP->gtime + ms; }

bool deadline::due() {
  if (!at || APP->gtime < *at) return false;
  at.reset();
  return true;
}
