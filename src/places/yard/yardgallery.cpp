// The gallery's pages for what the backyard shows seldom or never.
#include "app/app.h"
#include "data/critterdata.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "egg/critter.h"
#include "places/yard/releaseprompts.h"
#include "places/yard/zoopanel.h"
#include "ui/addondialog.h"
#include "ui/gallerypages.h"

namespace {

template <class T>
void prompt(const galleryPage&) {
  const auto figure = getCritter(makeCritterData({.id = "cloudcute", .name = "Pip"}));
  APP->dialogs->open<T>({.critter = *figure});
  figure->destroy();
}

void zoo(int numToReturn) {
  zoopanel::entries all;
  for (auto* type : {"fire", "cloud", "swamp", "snow", "dragon", "heart", "space", "yeti"}) {
    const auto n = std::to_string(all.size() + 1);
    all.push_back(std::make_shared<EncyclopediaEntry>(EncyclopediaEntry{
        n, wallTime() - 86400. * static_cast<double>(all.size()), type, "cute", "Pip " + n, true, ""}));
  }
  APP->dialogs->open<zoopanel>({.numToReturn = numToReturn, .releasedCritters = all, .callback = [](auto&) {}});
}

const galleryChapter yardChapter("yard", [] {
  return std::vector<galleryEntry>{{"dialogCritterRelease", prompt<dialogCritterRelease>},
                                   {"dialogCritterReleasing", prompt<dialogCritterReleasing>},
                                   {"zoopanelFive", [](auto&) { zoo(5); }},
                                   {"zoopanelSix", [](auto&) { zoo(6); }}};
});

}  // namespace
