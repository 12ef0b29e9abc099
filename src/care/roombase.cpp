#include "care/roombase.h"
#include "care/vgame.h"

namespace {
std::map<std::string, roomMaker>& rooms() {
  static std::map<std::string, roomMaker> all;
  return all;
}
}  // namespace

roomBase::roomBase(vGame& h) : qvSpriteBase(place{.parent = h.ui}), host(h), egg(h.egg), actor(h.actor) {}

roomEntry::roomEntry(const std::string& tag, roomMaker make) { rooms()[tag] = std::move(make); }

bool roomExists(const std::string& tag) { return rooms().contains(tag); }

std::shared_ptr<roomBase> makeRoomNamed(const std::string& tag, vGame& host) { return rooms().at(tag)(host); }
