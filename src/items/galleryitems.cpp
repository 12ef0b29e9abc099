// The gallery's pages for items. They use the coins and the stock of the player's last house.
#include "app/app.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "egg/tumbkinactor.h"
#include "items/coindisplay.h"
#include "items/dbmanager.h"
#include "items/edititembox.h"
#include "items/infopanel.h"
#include "items/inventory.h"
#include "items/itembase.h"
#include "items/iteminfo.h"
#include "items/itemlook.h"
#include "items/itemtimer.h"
#include "items/rewardicon.h"
#include "items/slidebutton.h"
#include "items/storeitminfo.h"
#include "stage/label.h"
#include "ui/gallerypages.h"

namespace {

void enterHouse() {
  if (!APP->session.house) APP->session.house = APP->manager->getHouse(APP->session.user->houses.back());
  APP->coind->enableHouse(APP->session.house, APP->session.house->coins);
}

void rewards(const galleryPage& p) {
  double x = 120;
  for (const std::string id : {"coins", "ticket", "lifepotion", "tumbkin.egg.fire", "fdapple"}) {
    const int many = id == "coins" ? 2500 : id.starts_with("tumbkin.") ? 1 : 3;
    make<rewardicon>({.item = id, .quantity = many, .challenge = true, .at = {.parent = p.paper, .x = x, .y = 140}});
    make<rewardicon>({.item = id, .desaturate = true, .at = {.parent = p.paper, .x = x, .y = 270}});
    make<rewardicon>({.item = id, .quantity = many, .background = false, .at = {.parent = p.paper, .x = x, .y = 470}});
    x += 180;
  }
}

void drawer(const galleryPage& p) {
  enterHouse();
  const std::vector<std::string> all = {"food", "medicine", "hygene", "sleep", "toys", "clothes"};
  APP->items->load(all);
  const auto inv = make<inventory>({.at = {.parent = p.paper}});
  inv->setMenu(all);
  inv->eachFrame([it = inv.get()] { it->update(); });
}

void panel(const galleryPage& p, bool sells) {
  enterHouse();
  const auto holder = p.paper->add<group>({});
  make<infoPanel>({.item = APP->items->getItem("fdalphabetsoup"),
                   .nobuy = !sells,
                   .centered = true,
                   .fn =
                       [it = holder.get()](const infoCommand& c) {
                         if (c.cmd == infoCommand::close || c.cmd == infoCommand::bgclose) it->clear();
                       },
                   .at = {.parent = holder}});
}

void priceless(const galleryPage&) {
  enterHouse();
  make<iteminfo>({.item = APP->items->getItem("fdtutorialapple")});
}

void offer(const galleryPage& p) {
  const auto tile = make<invitem>({.item = APP->items->getItem("fdapple"), .at = {.parent = p.paper}});
  const ItemDef& row = *tile->item->def;
  make<storeitminfo>(
      {.invitm = tile, .data = {itemTitle(row), itemDescription(row), row.cost}, .at = {.parent = p.paper}});
}

void handles(const galleryPage& p) {
  const auto actor = make<tumbkinactor>({.at = {.parent = p.paper, .x = 600, .y = 590}});
  actor->update();
  const auto glasses = actor->addProp(APP->items->getItem("eyreadingglassesblack")->def, {.x = 600, .y = 300});
  make<editItemBox>({.actor = actor, .at = {.parent = p.paper}})->setTarget(glasses.item);

  const auto steps = make<itemtimer>({.at = {.parent = p.paper, .x = 180, .y = 180}});
  steps->every(200, [it = steps.get()] {
    if (it->add()) it->clear();
  });
  const auto side = p.paper->add<label>({.text = "5", .at = {.x = 180, .y = 470}});
  make<slidebutton>(
      {.img = "art/coin.png",
       .left = 5,
       .right = 10,
       .clickFunc =
           [side](const click& c) { side->write(std::to_string(static_cast<slidebutton&>(*c.target).value())); },
       .at = {.parent = p.paper, .x = 180, .y = 400, .id = "slide"}});
}

const galleryChapter itemsChapter("items", [] {
  return std::vector<galleryEntry>{{"rewards", rewards},
                                   {"drawer", drawer},
                                   {"priceless", priceless},
                                   {"itempanel", [](auto& p) { panel(p, false); }},
                                   {"buypanel", [](auto& p) { panel(p, true); }},
                                   {"storeitem", offer},
                                   {"handles", handles}};
});

}  // namespace
