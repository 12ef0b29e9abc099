#include "places/yard/zoo.h"
#include "app/app.h"
#include "data/booking.h"
#include "data/critterdata.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "places/yard/yards.h"
#include "places/yard/zooitem.h"
#include "places/yard/zoopanel.h"
#include "ui/addondialog.h"
#include "ui/popups.h"

namespace {

using entries = std::vector<std::shared_ptr<EncyclopediaEntry>>;

void bringBack(modelHouse& house, const entries& chosen) {
  book([&] {
    for (auto& entry : chosen) {
      const auto at = getFreeSlot(house);
      const auto record = makeCritterData(
          {.id = entry->kind(), .egg_id = entry->instanceid, .name = entry->name, .yard = at.yard, .slot = at.slot});
      record->rewarded = true;
      startInterval(*record);
      house.addCritter(record);
    }
  });
}

}  // namespace

bool offerBringBack(const std::shared_ptr<modelHouse>& house, bool withNewcomer, std::function<void()> then) {
  entries waiting = APP->session.user->getReleasedCritters(house->_id);
  std::erase_if(waiting, [](auto& entry) { return !critterdata::getData(entry->kind()); });
  const int count = static_cast<int>(waiting.size());
  const int reserved = withNewcomer ? 1 : 0, limit = modelHouse::critMax - reserved;
  if (count == 0 || countFreeSlots(*house) - reserved < std::min(count, limit)) return false;
  sortNewestFirst(waiting);
  const auto bring = [house, then](const entries& chosen) {
    bringBack(*house, chosen);
    then();
  };
  const auto choose = [=] {
    if (count <= limit) return bring(waiting);
    APP->dialogs->open<zoopanel>({.numToReturn = limit, .releasedCritters = waiting, .callback = bring});
  };
  openPopup(popups::OkCancel,
            {.title = L("bringBackFromZooTitle"), .body = L("bringBackFromZooBody"), .ok = choose, .cancel = then});
  return true;
}
