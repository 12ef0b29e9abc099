/*
 * Ties a watched egg record to a portrait file and to a figure that is made on first request and
 * kept until destroy.
 */
#include "egg/tumbkin.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "stage/image.h"

void tumbkin::loadStats(const statsFrom& from) {
  if (from.fromdisk || !from.json.empty() || !from.url.empty()) return;
  stats = make<modelEgg>({.eggtype = from.bodytype, .noSave = true});
  stats->watch();
}

std::shared_ptr<image> tumbkin::getMugshot() const {
  // Without visuals nothing is known to fit, so the empty portrait is used.
  const bool fits = visuals && !visuals->dirty && !mugshot.empty();
  return make<image>({.file = fits ? mugshot : "art/menus/mugNormalEmpty.png",
                      .at = {.visible = false, .id = stats ? stats->_id : ""}});
}

std::shared_ptr<tumbkinactor> tumbkin::getActor() {
  if (!actor) actor = make<tumbkinactor>({.model = stats});
  return actor;
}

void tumbkin::destroy() {
  // Each pointer is emptied as its object is let go, so the destructor may follow an earlier
  // destroy.
  if (const auto shown = std::exchange(actor, nullptr)) shown->destroy();
  if (const auto watched = std::exchange(stats, nullptr)) watched->unwatch();
}
