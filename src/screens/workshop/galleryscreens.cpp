// Pages of the gallery for what no screen shows.
#include "app/app.h"
#include "care/hatching/dialoghatch.h"
#include "care/meters/meterhp.h"
#include "data/modelegg.h"
#include "screens/adoption/dialogeggnaming.h"
#include "screens/encyclopedia/encitem.h"
#include "screens/workshop/dialogdeviceselect.h"
#include "screens/workshop/eggdialogs.h"
#include "screens/workshop/waybuttons.h"
#include "stage/image.h"
#include "ui/addondialog.h"
#include "ui/gallerypages.h"

namespace {

void ways(const galleryPage& page) {
  ButtonSettings(*page.paper);
  addEncycloButton(*page.paper);
  const auto row = make<encitem>({.item = encEntry::ofEggType("cloud"), .at = {.parent = page.paper, .y = 200}});
  row->select();
  row->ui->onTouch([it = row.get()](touch& t) {
    if (t.phase == touch::ended) it->onThumbClick(t);
    return true;
  });
  row->hear<encitem::thumbTouch>(row->ui->events(), [it = row.get()] { it->useNormal("art/critters/cloudcute.png"); });
  const auto copy = row->clone({.parent = page.paper, .y = row->bottom(40)});
  copy->showRemove();
  copy->hear<encitem::remove>(copy->ui->events(), [](auto& e) { e.target->destroy(); });
  dialogEggNaming::createCritterShadow(
      *page.paper->add<image>({.file = "art/critters/tutorial.png", .at = {.x = 190, .y = 490, .scale = .8}}));
}

void eggSelect(const galleryPage&) {
  APP->dialogs->open<dialogEggSelect>(
      {.title = "Bo", .subtitle = "Cloud Egg", .meter = [](const place& at) { return make<meterHP>({.at = at}); }});
}

void adoptView(const galleryPage&) { APP->dialogs->open<dialogAdoptView>({.eggtype = "cloud", .cost = 10000}); }

void deviceSelect(const galleryPage&) {
  APP->dialogs->open<DialogDeviceSelect>(
      {.saves = {{"savegame_002", "Tobo", 1767596400}, {"savegame_001", "Bo's tablet", 1764918000}}});
}

void balloons(const galleryPage&) {
  const auto egg = make<modelEgg>({.eggtype = "cloud", .noSave = true});
  egg->loaded = true;
  egg->session["hatchAnnounced"] = true;
  const auto party = APP->dialogs->open<dialogHatch>({.egg = egg, .fromHouse = true});
  for (int i = 0; i < 4; ++i) party->balloon();
  party->confetti({}, true);
}

const galleryChapter screensChapter("screens", [] {
  return std::vector<galleryEntry>{{"ways", ways},
                                   {"dialogEggSelect", eggSelect},
                                   {"dialogAdoptView", adoptView},
                                   {"dialogDeviceSelect", deviceSelect},
                                   {"balloons", balloons}};
});

}  // namespace
