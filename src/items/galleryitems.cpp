// The gallery's pages for items. They use the coins and the stock of the player's last house.
#include "app/app.h"
#include "data/eggmanager.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "items/coindisplay.h"
#include "items/dbmanager.h"
#include "items/inventory.h"
#include "items/rewardicon.h"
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
  const std::vector<std::string> all = {"food", "books", "medicine", "hygene", "sleep", "toys"};
  APP->items->load(all);
  const auto inv = make<inventory>({.at = {.parent = p.paper}});
  inv->setMenu(all);
  inv->eachFrame([it = inv.get()] { it->update(); });
}

const galleryChapter here("items", [] { return std::vector<galleryEntry>{{"rewards", rewards}, {"drawer", drawer}}; });

}  // namespace
