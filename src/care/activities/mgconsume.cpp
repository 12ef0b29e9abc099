// Medicine: it acts the moment it is dropped on the creature.
#include "care/activities/toykit.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "items/itembase.h"

namespace {

/// 0 when no zone has any cleanliness left.
int mostScrubbedZone(const modelEgg& egg) {
  // The comparison is strict, so on a tie the lower zone wins: 0, 40, 70, 70 gives 3.
  int most = 0;
  for (int zone = 1; zone <= 4; ++zone)
    if (egg.stat(cleanZone(zone)) > (most ? egg.stat(cleanZone(most)) : 0)) most = zone;
  return most;
}

class mgConsume : public microBase {
 public:
  using microBase::microBase;

  void onDragging(const itemDrag& e) override {
    if (e.phase == touch::moved) return watchItem(*actor, e.at);
    actor->eyeNoFollow();
    // An item marked onmouth must be dropped on the mouth; for others the body is enough. A missed
    // drop costs nothing, and the activity ends in both cases.
    if (droppedOn(*actor, e) && (!e.item->item->def->onmouth || actor->isOverMouth(*e.item->ui)))
      applyMedicine(*e.item->item, e.at);
    else
      faceBack(*actor);
    destroy();
  }

 private:
  void applyMedicine(ItemBase& item, point at) {
    const ItemDef& def = *item.def;
    book([&] {
      // A use is taken only if applyItem reports success. The cream goes to the zone with the most
      // cleanliness left, other medicine to zone 0.
      if (egg->applyItem(def, {.zone = def.id == "shellrepaircream" ? mostScrubbedZone(*egg) : 0})) item.decUse();
    });
    showFace(*actor, "medicine");
    faceBack(*actor, 1000);
    actor->showSpinner();
    actor->spawnHealthParticles(host.gamelayer, &def);
    emitFromItem(*host.gamelayer, def, at);
  }
};

const activityEntry mgConsumeEntry("mgConsume", makeActivity<mgConsume>);

}  // namespace
