/*
 * Keeps one table from a room's tag to its maker and traits, which roomEntry objects fill and the
 * lookup functions read.
 */
#include "care/roombase.h"
#include "app/app.h"
#include "care/vgame.h"
#include "items/dbmanager.h"
#include "items/inventory.h"

namespace {
struct knownRoom {
  roomMaker make;
  roomTraits traits;
};

// The table is built on first use, so a static roomEntry in another file can register however
// early it is initialised.
std::map<std::string, knownRoom>& rooms() {
  static std::map<std::string, knownRoom> all;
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

roomEntry::roomEntry(const std::string& tag, roomMaker make, const roomTraits& traits) {
  rooms()[tag] = {std::move(make), traits};
}

bool roomExists(const std::string& tag) { return rooms().contains(tag); }

roomTraits traitsOf(const std::string& tag) { return roomExists(tag) ? rooms().at(tag).traits : roomTraits{}; }

// An unknown tag makes at() throw; traitsOf gives default traits instead.
std::shared_ptr<roomBase> makeRoomNamed(const std::string& tag, vGame& host) { return rooms().at(tag).make(host); }
