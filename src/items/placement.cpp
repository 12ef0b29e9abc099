#include "items/placement.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"

namespace placement {

void follow(PlacedItem& item, point from, const touch& t, const tumbkinactor& actor) {
  constexpr double margin = 20;
  const group& layer = *item.img->parent();
  const point to = from + layer.toLocal(actor.isWithin(t.at(), margin).at) - layer.toLocal({t.xStart, t.yStart});
  item.img->x = item.vd->x = to.x;
  item.img->y = item.vd->y = to.y;
}

void keepRotation(PlacedItem& item) { item.vd->rotation = item.img->rotation - item.def->rot; }
void keepScale(PlacedItem& item) { item.vd->scale = item.img->xScale; }

}  // namespace placement
