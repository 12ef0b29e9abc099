// Pages of the gallery for what no screen shows yet.
#include "app/app.h"
#include "care/hatching/dialoghatch.h"
#include "care/meters/meterhp.h"
#include "data/modelegg.h"
#include "screens/encyclopedia/encitem.h"
#include "screens/workshop/eggdialogs.h"
#include "screens/workshop/waybuttons.h"
#include "ui/addondialog.h"
#include "ui/gallerypages.h"

namespace {

void ways(const galleryPage& page) {
  addSettingsButton(*page.paper);
  addEncycloButton(*page.paper);
  const auto row = make<encitem>({.item = encEntry::ofEggType("cloud"), .at = {.parent = page.paper, .y = 200}});
  row->select();
  const auto copy = row->clone({.parent = page.paper, .y = row->bottom(40)});
  copy->showRemove();
  copy->hear<encitem::remove>(copy->ui->events(), [](auto& e) { e.target->destroy(); });
}

void eggSelect(const galleryPage&) {
  APP->dialogs->open<dialogEggSelect>(
      {.title = "Bo", .subtitle = "Cloud Egg", .meter = [](const place& at) { return make<meterHP>({.at = at}); }});
}

void adoptView(const galleryPage&) { APP->dialogs->open<dialogAdoptView>({.eggtype = "cloud", .cost = 10000}); }

void balloons(const galleryPage&) {
  const auto egg = make<modelEgg>({.eggtype = "cloud", .noSave = true});
  egg->loaded = true;
  egg->session["hatchAnnounced"] = true;
  const auto party = APP->dialogs->open<dialogHatch>({.egg = egg, .fromHouse = true});
  for (const double x : {120., 260., 700., 840.}) party->balloon({x, 840});
}

const galleryChapter here("screens", [] {
  return std::vector<galleryEntry>{
      {"ways", ways}, {"dialogEggSelect", eggSelect}, {"dialogAdoptView", adoptView}, {"balloons", balloons}};
});

}  // namespace
