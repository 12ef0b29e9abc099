#include "care/roombase.h"
#include "app/app.h"
#include "care/vgame.h"
#include "items/dbmanager.h"
#include "items/inventory.h"

namespace {
std::map<std::string, roomMaker>& rooms() {
  static std::map<std::string, roomMaker> all;
  return all;
}
}  // namespace

roomBase::roomBase(vGame& h) : qvSpriteBase(place{.parent = h.ui}), host(h), egg(h.egg), actor(h.actor) {}

void roomBase::furnish(const std::vector<std::string>& tabs) {
  host.setFG();
  host.setBG();
  if (!APP->session.intutorial) APP->items->load(tabs);
  host.inv->setMenu(tabs);
  host.showMeters();
}

roomEntry::roomEntry(const std::string& tag, roomMaker make) { rooms()[tag] = std::move(make); }

bool roomExists(const std::string& tag) { return rooms().contains(tag); }

std::shared_ptr<roomBase> makeRoomNamed(const std::string& tag, vGame& host) { return rooms().at(tag)(host); }
