#include "egg/critter.h"
#include "data/critterdata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "framework/log.h"

Critter::Critter(const Args& a) : qvSpriteBase(a.at), data(a.data), def(a.def) { refreshImage(); }

std::shared_ptr<image> Critter::getImage(const std::shared_ptr<group>& parent) const {
  const place at{.parent = parent, .scale = def.scale, .loose = !parent};
  auto picture = make<image>({.file = "art/critters/" + def.id + ".png", .fine = true, .at = at});
  picture->y = -picture->height() * def.scale / 2;
  return picture;
}

void Critter::refreshImage() {
  removeImage();
  icon = getImage(ui);
}

void Critter::removeImage() {
  if (icon) std::exchange(icon, nullptr)->destroy();
}

std::shared_ptr<Critter> Critter::clone(const std::shared_ptr<group>& parent) const {
  return make<Critter>({.data = data, .def = def, .at = {.parent = parent, .x = x, .y = y, .loose = !parent}});
}

static std::shared_ptr<Critter> figure(const std::string& kind, const std::shared_ptr<CritterRecord>& record,
                                       const place& at) {
  const auto* def = critterdata::getData(kind);
  return def ? make<Critter>({.data = record, .def = *def, .at = at}) : nullptr;
}

std::shared_ptr<Critter> getCritter(const std::shared_ptr<CritterRecord>& record, const place& at) {
  return record ? figure(record->id, record, at) : nullptr;
}

std::shared_ptr<Critter> getCritter(const std::string& kind, const place& at) { return figure(kind, {}, at); }

std::shared_ptr<Critter> critterdata::getRandom(const place& at) {
  return make<Critter>({.def = getRandomData(), .at = at});
}

std::shared_ptr<Critter> getCritterFromEgg(const modelEgg& egg) {
  Log::info("Getting critter {}", egg.kind());
  return getCritter(makeCritterData({.id = egg.kind(), .egg_id = egg._id, .name = egg.name, .basketId = egg.slot}));
}
