#include "data/modelegg.h"
#include <numeric>
#include "app/app.h"
#include "data/booking.h"
#include "data/eggkeeper.h"
#include "data/eggmanager.h"
#include "data/events/records.h"
#include "data/itemdef.h"
#include "data/modelhouse.h"
#include "data/stattables.h"
#include "framework/log.h"

using namespace stage;

namespace {

template <class T>
T entry(const json& list, std::size_t i, T otherwise) {
  if (i < list.size()) {
    json value = list[i];
    recordReader::read(value, otherwise);
  }
  return otherwise;
}

}  // namespace

bool VisualEntry::fromList(const json& list) {
  id = entry<std::string>(list, 0, "");
  x = entry(list, 1, 0.);
  y = entry(list, 2, 0.);
  rotation = entry(list, 3, 0.);
  scale = entry(list, 4, 1.);
  face = entry(list, 5, false);
  return !id.empty();
}

json VisualEntry::toList() const {
  json list = {id, x, y, rotation, scale};
  if (face) list.push_back(true);
  return list;
}

bool DirtEntry::fromList(const json& list) {
  frame = entry(list, 0, 0);
  x = entry(list, 1, 0.);
  y = entry(list, 2, 0.);
  rotation = entry(list, 3, 0.);
  scale = entry(list, 4, 1.);
  kind = entry<std::string>(list, 5, "");
  tier = entry(list, 6, 0.);
  return true;
}

json DirtEntry::toList() const { return {frame, x, y, rotation, scale, kind, tier}; }

modelEgg::modelEgg(const Args& a)
    : savedModel("egg", 1008, a._id, a.noSave),
      eggtype(a.eggtype),
      user_id(a.user_id),
      house_id(a.house_id),
      slot(a.slot),
      foodupdate(created),
      moodupdate(created),
      cleanupdate(created),
      energyupdate(created),
      sweettick(created) {
  if (!setBodyData() && (loaded || noSave)) throw std::runtime_error("modelEgg: no such eggtype exists: " + eggtype);
}

bool modelEgg::setBodyData() {
  body = ::findBody(eggtype);
  if (body && body->tutorial) session["tutorial"] = true;
  return body != nullptr;
}

void modelEgg::upgrade(json& record) {
  const double now = wallTime();
  int v = 1003;
  if (record.contains("version")) recordReader::read(record["version"], v);
  if (record.contains("stats")) {  // the oldest form
    json stats = std::move(record["stats"]);
    json kept = {{"created", 0}};
    for (auto key : {"_id", "house_id", "user_id", "visuals"})
      if (record.contains(key)) kept[key] = record[key];
    for (auto key : {"name", "status", "eggtype"})
      if (stats.contains(key)) kept[key] = stats[key];
    record = std::move(kept);
  }
  if (v <= 1003) record["updated"] = now;
  if (v <= 1004)
    for (auto key : {"foodupdate", "moodupdate", "cleanupdate", "energyupdate"}) record[key] = now;
  if (v <= 1005) {
    record["sleepupdate"] = record["sleepstart"] = now;
    if (record["status"] == "sleeping") record["status"] = "idle";
  }
  // Without a time the egg would be paid for every moment since the epoch.
  if (json& tick = record["sweettick"]; !tick.is_number() || tick == 0) tick = now;
  record.erase("immortal");
  readVersion = v;
  if (v != version) Log::debug("Upgrading egg data from version {} to {}.", v, version);
}

bool modelEgg::onDataLoaded() {
  if (!setBodyData()) return false;
  // In that version an egg could die although it was ready to hatch.
  if (readVersion == 1006 && status == eggstate::dead && updated > hatchTime()) more["reanimatedzombie"] = true;
  return true;
}

/// The stat engine catches up from `updated` on, so that stays while the egg is not under its care.
void modelEgg::onSave() {
  if (locked || !eggKeeper::onDuty || !eggKeeper::onDuty->getStat(*this, eggstat::hp)) return;
  if (followClockBack()) saveSoon();  // this save has the record of before
  modelBase::onSave();
}

bool modelEgg::followClockBack() {
  const double back = updated - wallTime();
  if (locked || back <= 0) return false;
  leaps.push_back(back);
  moveTimes(-back);
  return true;
}

void modelEgg::followClockForth(double now) {
  const double born = std::accumulate(leaps.begin(), leaps.end(), created);
  const bool fromBeforeBirth = !leaps.empty() && updated < born;
  while (!leaps.empty() && now - updated > leaps.back() / 2) {
    const double by = std::min(leaps.back(), now - updated);
    moveTimes(by);
    if ((leaps.back() -= by) == 0) leaps.pop_back();
  }
  // A clock that began years ago at each start can't tell how long the egg was alone in between.
  if (fromBeforeBirth && leaps.empty()) {
    moveTimes(now - updated);
    created = born;
  }
}

void modelEgg::moveTimes(double by) {
  for (double* its : {&created, &updated, &foodupdate, &moodupdate, &cleanupdate, &energyupdate, &sweettick,
                      &sleepupdate, &sleepstart})
    *its += by;
  if (originalcreated) *originalcreated += by;
}

void modelEgg::countFromNow() {
  followClockBack();
  updated = foodupdate = moodupdate = cleanupdate = energyupdate = sleepupdate = sweettick = wallTime();
}

void modelEgg::onDelete() {
  Log::debug("EGGMODEL: deleting self! (id [{}])", _id);
  unwatch();
  if (APP && APP->manager) APP->manager->forget(*this);
}

const StatSpec& modelEgg::spec(eggstat s) const {
  switch (s) {
    case eggstat::food: return body->food;
    case eggstat::mood: return body->mood;
    case eggstat::energy: return body->energy;
    default: return body->clean;
  }
}

double modelEgg::stat(eggstat s) const {
  if (s == eggstat::hp) return hp;
  if (eggKeeper::onDuty)
    if (const auto value = eggKeeper::onDuty->getStat(*this, s)) return *value;
  return s == eggstat::clean ? 0 : at(s).value;
}

double modelEgg::distToSweet(eggstat s) const {
  const bool one = s == eggstat::food || s == eggstat::mood || s == eggstat::energy;
  return one ? spec(s).base - stat(s) : 0;
}

bool modelEgg::isSweetByName(eggstat s) const {
  if (s == eggstat::hp) return false;
  if (s != eggstat::clean) return at(s).step == spec(s).baseidx;
  for (int zone = 1; zone <= 4; ++zone)
    if (!isSweetByName(cleanZone(zone))) return false;
  return true;
}

bool modelEgg::isSweet() const {
  return isSweetByName(eggstat::food) && isSweetByName(eggstat::mood) && isSweetByName(eggstat::clean) &&
         isSweetByName(eggstat::energy);
}

std::string modelEgg::getPersonality() const {
  std::string best = lookupPerst[0];
  double most = 0;
  for (const std::string trait : lookupPerst) {
    const auto it = person.find(trait);
    if (it == person.end() || it->second <= most) continue;
    most = it->second;
    best = trait;
  }
  return best;
}

std::string modelEgg::kind() const { return body->tutorial ? eggtype : eggtype + getPersonality(); }

void modelEgg::applyAttributeColors(node& shown) const {
  color all;
  for (eggstat s : {eggstat::food, eggstat::mood, eggstat::energy}) {
    const StatSpec& t = spec(s);
    if (!t.colors) continue;
    const double v = at(s).value, high = t.step(t.baseidx - 1).val, low = t.step(t.baseidx + 1).val;
    double share = 1;
    if (v > high) share = 1 - (v - high) / (t.max - high);
    if (v < low) share = (v - t.min) / (low - t.min);
    const color& other = v > high ? t.colors->max : t.colors->min;
    const auto mixed = [&](float sweet, float off) { return static_cast<float>(sweet * share + off * (1 - share)); };
    all.r *= mixed(t.colors->sweet.r, other.r);
    all.g *= mixed(t.colors->sweet.g, other.g);
    all.b *= mixed(t.colors->sweet.b, other.b);
  }
  shown.tint = all;
}

bool modelEgg::applyItem(const ItemDef& item, const use& how) {
  if (item.hatchTime) {
    const double now = wallTime();
    if (hatchTime() < now) return false;
    created = std::max(created + *item.hatchTime, now - body->hatchtime);
  }
  const double sign = how.remove ? -1 : 1;
  hp = std::min(hp + item.hp * sign, body->maxhp);
  const auto change = [&](eggstat s, double points) {
    if (points != 0) adjust(s, points * how.multiplier * sign, how.clampAtZero);
  };
  change(how.zone ? cleanZone(how.zone) : eggstat::clean, item.clean);
  change(eggstat::mood, item.mood);
  change(eggstat::food, item.food);
  change(eggstat::energy, item.energy);
  for (auto& [trait, points] : item.person) person[trait] = std::max(0., person[trait] + points * sign);
  if (how.remove)
    post(evtItemRemoved{me(), item});
  else
    post(evtItemUsed{me(), item});
  return true;
}

void modelEgg::adjust(eggstat s, double delta, bool clampAtZero) {
  post(evtEggAttribute{me(), s, delta});
  if (eggKeeper::onDuty) eggKeeper::onDuty->adjustPoints(*this, s, delta, clampAtZero);
}

void modelEgg::set(eggstat s, double value) {
  if (eggKeeper::onDuty) eggKeeper::onDuty->setPoints(*this, s, value);
}

void modelEgg::setRaw(eggstat s, double value) {
  if (eggKeeper::onDuty) eggKeeper::onDuty->dropPoints(*this, s);
  if (s == eggstat::hp) {
    hp = value;
  } else if (s == eggstat::clean) {
    for (int zone = 1; zone <= 4; ++zone) at(cleanZone(zone)).value = value;
  } else {
    at(s).value = value;
  }
}

void modelEgg::resetAttributes() {
  status = eggstate::idle;
  for (eggstat s : {eggstat::energy, eggstat::mood, eggstat::food}) {
    if (!spec(s).has()) continue;
    // The last bit climbs before the player's eyes.
    setRaw(s, spec(s).step(spec(s).baseidx - 1).val - 250);
    every(
        100, [this, s] { adjust(s, 25); }, 10);
  }
  setRaw(eggstat::clean, body->clean.step(body->clean.baseidx - 1).val);
  hp = body->maxhp;
  countFromNow();
}

void modelEgg::setStatus(eggstate to, bool silent, std::optional<double> time) {
  if (!loaded) return;
  if (to != status) {
    if (!time) followClockBack();
    if (status == eggstate::sleeping) {
      // Nothing wore down meanwhile.
      const double t = time.value_or(wallTime()), slept = t - sleepstart;
      Log::debug("Changing status from {} to {}", textOf(json(status)), textOf(json(to)));
      if (slept < 0) Log::warn("waking egg up from \"sleep\", but egg fell asleep in the future!");
      energyupdate = slept > body->energy.decayrate ? t : energyupdate + slept;
      foodupdate += slept;
      moodupdate += slept;
      cleanupdate += slept;
      post(evtEggAwakened{me(), stat(eggstat::energy) < body->energy.max});
    }
    status = to;
    save(true);
  }
  if (!silent) after(1, [this, to] { post(eggStatus{.egg = me(), .status = to}); });
}

void modelEgg::sleep() {
  if (status == eggstate::sleeping) return;
  followClockBack();
  sleepstart = sleepupdate = wallTime();
  setStatus(eggstate::sleeping);
  post(evtEggAsleep{me()});
}

void modelEgg::die() {
  setStatus(eggstate::dead);
  after(1, [this] { unwatch(); });
}

void modelEgg::watch() {
  if (!loaded || status == eggstate::hatched || status == eggstate::dead) return;
  const auto& here = APP->session.house;
  bool present = here && std::find(here->eggs.begin(), here->eggs.end(), _id) != here->eggs.end();
  if (status == eggstate::created) {
    status = eggstate::idle;
    present = true;
  }
  if (!present && !body->tutorial) return;
  if (eggKeeper::onDuty) eggKeeper::onDuty->add(me());
  dispatchUpdateEvent();
}

void modelEgg::unwatch() {
  if (pulsing.running()) dispatchUpdateEvent();
  pulsing.cancel();
  if (eggKeeper::onDuty) eggKeeper::onDuty->remove(*this);
}

void modelEgg::dispatchUpdateEvent() {
  pulsing.cancel();
  if (!loaded || status == eggstate::hatched || status == eggstate::dead) return;
  post(evtAchUpdateEgg{me()});
  pulsing = after(15000, [this] { dispatchUpdateEvent(); });
}

void modelEgg::checkTimeline() const {
  if (const double ahead = wallTime() - updated; ahead < 0) Log::debug("Egg syncing to present. Diff {}", ahead);
}

void modelEgg::lock() {
  if (!loaded || locked) return;
  locked = true;
  post(eggStatus{.egg = me(), .locked = true});
  save();
}

void modelEgg::unlock() {
  if (!locked) return;
  locked = false;
  post(eggStatus{.egg = me(), .locked = false});
  save();
}
