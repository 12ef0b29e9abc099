/*
 * Checks the time on every frame while started, and looks through the yards of the manager's
 * houses when next has passed. Stopping keeps next, so after a long pause the first frame may look
 * at once.
 */
#include "places/critterengine.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/eggmanager.h"
#include "data/events/places.h"
#include "data/modelhouse.h"
#include "places/yard/yards.h"

void critterengine::start() {
  if (!running()) frames = eachFrame([this] { update(); });
}

void critterengine::stop() { frames.cancel(); }

void critterengine::update(bool atOnce) {
  if (!running()) return;
  // The first update sets the time, so the first look comes critBootTime later unless atOnce is
  // passed.
  if (!next) next = APP->time + B.critBootTime;
  if (!atOnce && *next >= APP->time) return;
  scan();
  next = APP->time + B.critRewardCheck;
}

void critterengine::scan() {
  const auto houses = APP->manager->houses();  // who hears of a gift may change them
  for (auto& [id, house] : houses) {
    for (int n = 1; n <= house->getNumYards(); ++n) {
      const auto critters = house->getBackyard(n)->critters;
      for (auto& critter : critters)
        if (bringGift(*critter)) stage::post(critteritem{critter, id});
    }
  }
}
