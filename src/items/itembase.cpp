#include "items/itembase.h"
#include "app/app.h"
#include "data/booking.h"
#include "data/modelhouse.h"
#include "egg/propitem.h"
#include "framework/appconsts.h"
#include "stage/clock.h"
#include "stage/image.h"

using namespace stage;

ItemBase::ItemBase(std::shared_ptr<const ItemDef> d, std::shared_ptr<InventoryRecord> record,
                   const std::shared_ptr<modelHouse>& h)
    : def(std::move(d)), data(std::move(record)), house(h) {}

std::shared_ptr<modelHouse> ItemBase::holder() const {
  const auto named = house.lock();
  return named || !APP ? named : APP->session.house;
}

/// Others may have used the stack up, or bought a new one, since this wrapper was made.
std::shared_ptr<InventoryRecord> ItemBase::current() const {
  const auto where = holder();
  return where ? where->getItem(id()) : data;
}

int ItemBase::getCount() const {
  const auto record = current();
  return record ? record->count : 0;
}

int ItemBase::getUse() const {
  const auto record = current();
  return record ? record->uses : 0;
}

bool ItemBase::isListed() const {
  const std::int64_t now = stage::clock::wall();
  const bool inTime = now >= def->startDateOS && (def->endDateOS == 0 || now < def->endDateOS);
  return owns() || (!def->priceless && inTime);
}

void ItemBase::adjustCount(int delta) {
  const auto where = holder();
  if (!where) return;
  data = current();
  if (data)
    data = where->updateItem(id(), {.table = def->src, .count = std::max(0, data->count + delta)});
  else if (delta > 0)
    data = where->adjustItem(id(), {.table = def->src, .count = delta, .uses = def->uses});
}

void ItemBase::decUse() {
  data = current();
  saveSoon();
  if (!data || data->uses <= 0 || --data->uses > 0) return;
  data->uses = def->uses;
  decCount();
}

void ItemBase::incUse() {
  data = current();
  saveSoon();
  if (!data || ++data->uses <= def->uses) return;
  data->uses = 1;
  incCount();
}

std::shared_ptr<node> ItemBase::getIcon(place at, bool usePic) const {
  if (def->icon.empty()) return propitem(*def, at);
  const bool large = usePic && !def->pic.empty();
  at.scale = large ? def->picscale.value_or(1) : 1;
  return make<image>({.file = CONST::RES() + (large ? def->pic : def->icon) + ".png", .at = at});
}
