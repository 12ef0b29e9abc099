#include "places/yard/yards.h"
#include "app/app.h"
#include "app/mathx.h"
#include "data/booking.h"
#include "data/critterdata.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/log.h"
#include "stage/clock.h"

namespace {

std::shared_ptr<CritterRecord> standingOn(const Yard& yard, int slot) {
  const auto it = std::find_if(yard.critters.begin(), yard.critters.end(), [&](auto& c) { return c->slot == slot; });
  return it == yard.critters.end() ? nullptr : *it;
}

std::vector<int> freeSlots(const Yard& yard) {
  std::vector<int> free;
  for (int slot = 1; slot <= modelHouse::critMax; ++slot)
    if (!standingOn(yard, slot)) free.push_back(slot);
  return free;
}

void stand(CritterRecord& critter, yardPlace at, point offset = {}) {
  critter.yard = at.yard;
  critter.slot = at.slot;
  critter.offset = {offset.x, offset.y};
}

void put(modelHouse& house, const std::shared_ptr<CritterRecord>& critter, yardPlace at, point offset = {}) {
  if (critter->yard != at.yard) {
    std::erase(house.getBackyard(critter->yard)->critters, critter);
    house.getBackyard(at.yard)->critters.push_back(critter);
  }
  stand(*critter, at, offset);
}

bool gives(const critterGift& gift) { return gift.coins > 0 || !gift.item.empty(); }
double nextGift(const CritterKind& kind) { return wallTime() + kind.update * 60; }

void logCritter(const CritterRecord& c, int yard) {
  Log::debug("CHECK CRITTERS: Critter's Info");
  Log::debug("CHECK CRITTERS: egg_id = {}", c.egg_id);
  Log::debug("CHECK CRITTERS: name = {}", c.name);
  Log::debug("CHECK CRITTERS: hatchdate = {}", c.hatchdate);
  Log::debug("CHECK CRITTERS: id = {}", c.id);
  Log::debug("CHECK CRITTERS: yard (stored in house data) {}", yard);
  Log::debug("CHECK CRITTERS: yard (stored in critter data) = {}", c.yard);
  if (c.yard != yard) Log::debug("CHECK CRITTERS: corrected yard (stored in critter data) = {}", yard);
  Log::debug("CHECK CRITTERS: slot = {}", c.slot);
  Log::debug("CHECK CRITTERS: offset x = {}", c.offset.x);
  Log::debug("CHECK CRITTERS: offset y = {}", c.offset.y);
}

/// `settle` finds the creature its home; the encyclopedia looks where that is.
void endHatching(modelHouse& house, CritterRecord& newcomer, const std::function<void()>& settle) {
  const auto egg = APP->manager->getEgg(newcomer.egg_id);
  book([&] {
    startInterval(newcomer);
    settle();
    APP->session.user->setShareRequired(true);
    if (!egg) return;
    egg->status = eggstate::hatched;
    egg->created = wallTime() - egg->bodydata().hatchtime;
    APP->manager->addHatchedEggToEncyclopedia(*egg);
    house.removeEggById(egg->_id, true);
    egg->save();
  });
  APP->session.critter.reset();
  APP->AT("hatched", {{"critter", newcomer.id}});
}

}  // namespace

yardPlace getFreeSlot(const modelHouse& house) {
  int n = 0;
  for (auto& yard : house.backyard) {
    ++n;
    if (const auto free = freeSlots(yard); !free.empty()) return {n, math::choose(free)};
  }
  return {};
}

int countFreeSlots(const modelHouse& house) {
  std::size_t count = 0;
  for (auto& yard : house.backyard) count += freeSlots(yard).size();
  return static_cast<int>(count);
}

std::shared_ptr<CritterRecord> moveCritter(modelHouse& house, const std::shared_ptr<CritterRecord>& critter,
                                           yardPlace to, point offset) {
  auto other = standingOn(*house.getBackyard(to.yard), to.slot);
  if (other == critter) other.reset();
  if (other) put(house, other, {critter->yard, critter->slot});
  put(house, critter, to, offset);
  return other;
}

void shuffleYard(Yard& yard) {
  for (auto& critter : yard.critters) critter->slot = 0;
  for (auto& critter : yard.critters) {
    int slot = static_cast<int>(stage::random().whole(1, modelHouse::critMax));
    for (int tries = 1; tries < modelHouse::critMax && standingOn(yard, slot); ++tries)
      slot = slot == 1 ? modelHouse::critMax : slot - 1;
    stand(*critter, {critter->yard, slot});
  }
}

void checkCritters(modelHouse& house) {
  std::vector<std::shared_ptr<CritterRecord>> astray;
  for (int n = 1; n <= house.getNumYards(); ++n) {
    const Yard& yard = *house.getBackyard(n);
    for (auto& c : yard.critters) {
      logCritter(*c, n);
      c->yard = n;
      if (c->slot < 1 || c->slot > modelHouse::critMax || standingOn(yard, c->slot) != c) astray.push_back(c);
    }
  }
  for (auto& c : astray) {
    const auto near = freeSlots(*house.getBackyard(c->yard));
    if (const auto at = near.empty() ? getFreeSlot(house) : yardPlace{c->yard, near.front()}) put(house, c, at);
  }
}

void startInterval(CritterRecord& critter) {
  if (const auto* kind = critterdata::getData(critter.id)) critter.timestamp = nextGift(*kind);
}

bool giftIsDue(const CritterRecord& critter, const CritterKind& kind, double now) {
  return (critter.timestamp < now && gives(kind.gift)) || (!critter.rewarded && gives(kind.reward));
}

bool bringGift(CritterRecord& critter) {
  const auto* kind = critterdata::getData(critter.id);
  if (!kind) return false;
  critter.timestamp = std::min(critter.timestamp, nextGift(*kind));  // the clock may have been set back
  if (!giftIsDue(critter, *kind, wallTime())) return false;
  startInterval(critter);
  critter.hasreward = true;
  return true;
}

const critterGift* waitingGift(const CritterRecord& critter) {
  const auto* kind = critterdata::getData(critter.id);
  if (!kind || (critter.rewarded && !critter.hasreward.value_or(false))) return nullptr;
  const critterGift& gift = critter.rewarded ? kind->gift : kind->reward;
  return gives(gift) ? &gift : nullptr;
}

void payGift(modelHouse& house, CritterRecord& critter) {
  const auto* gift = waitingGift(critter);
  if (!gift) return;
  book([&] {
    const int basket = critter.rewarded ? 0 : critter.basketId;
    critter.rewarded = true;
    critter.hasreward = false;
    startInterval(critter);
    if (gift->coins > 0)
      house.adjustCoins({.coins = gift->coins, .basketId = basket});
    else
      house.adjustItem(gift->item, {.table = gift->table, .count = 1});
  });
}

void waitForRoom(CritterRecord& newcomer) {
  newcomer.slot = modelHouse::critMax + 1;
  startInterval(newcomer);
}

void moveIn(modelHouse& house, const std::shared_ptr<CritterRecord>& newcomer, yardPlace at) {
  endHatching(house, *newcomer, [&] {
    stand(*newcomer, at);
    house.addCritter(newcomer);
  });
}

void moveInInstead(modelHouse& house, const std::shared_ptr<CritterRecord>& newcomer, const CritterRecord& other) {
  endHatching(house, *newcomer, [&] {
    stand(*newcomer, {other.yard, other.slot}, {other.offset.x, other.offset.y});
    APP->session.user->critterReleased(other.egg_id);
    house.removeCritterByEggId(other.egg_id);
    house.addCritter(newcomer);
  });
}

void moveToZoo(modelHouse& house, CritterRecord& newcomer) {
  endHatching(house, newcomer, [&] { payGift(house, newcomer); });
}
