#include "places/critterengine.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/critterdata.h"
#include "data/eggmanager.h"
#include "data/events/places.h"
#include "data/modelhouse.h"

static bool gives(const critterGift& g) { return g.coins > 0 || !g.item.empty(); }

bool giftIsDue(const CritterRecord& critter, const CritterKind& kind, double now) {
  return (critter.timestamp < now && gives(kind.gift)) || (!critter.rewarded && gives(kind.reward));
}

void critterengine::start() {
  if (!running()) frames = eachFrame([this] { update(); });
}

void critterengine::stop() { frames.cancel(); }

void critterengine::update(bool atOnce) {
  if (!running()) return;
  if (!next) next = APP->time + B.critBootTime;
  if (!atOnce && *next >= APP->time) return;
  scan();
  next = APP->time + B.critRewardCheck;
}

void critterengine::scan() {
  const double now = wallTime();
  const auto houses = APP->manager->houses();  // who hears of a gift may change them
  for (auto& [id, house] : houses) {
    for (int n = 1; n <= house->getNumYards(); ++n) {
      const auto critters = house->getBackyard(n)->critters;
      for (auto& critter : critters) {
        const auto* kind = critterdata::getData(critter->id);
        if (!kind) continue;
        const double nextGift = now + kind->update * 60;
        critter->timestamp = std::min(critter->timestamp, nextGift);  // the clock may have been set back
        if (!giftIsDue(*critter, *kind, now)) continue;
        critter->timestamp = nextGift;
        critter->hasreward = true;
        stage::post(critteritem{critter, id});
      }
    }
  }
}
