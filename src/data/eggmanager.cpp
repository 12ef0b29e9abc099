#include "data/eggmanager.h"
#include "app/app.h"
#include "app/events.h"
#include "app/settings.h"
#include "app/store.h"
#include "data/backup.h"
#include "data/booking.h"
#include "data/bookkeeper.h"
#include "data/critterdata.h"
#include "data/events/records.h"
#include "data/housedata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/savefiles.h"
#include "framework/log.h"

/// Whoever still holds one of these records can't write it any more.
static void retireRecords(eggmanager& world) {
  for (auto& [id, egg] : world.home.eggs) egg->noSave = true;
  for (auto& egg : world.revivableEggs) egg->noSave = true;
  for (auto& [id, house] : world.home.houses) house->noSave = true;
  if (world.currentuser) world.currentuser->noSave = true;
}

eggmanager::eggmanager() : books(stage::makeFrom<bookkeeper>(*this)) {
  hear<DataRollback>([](auto& e) {
    // The copy in the cloud may be the better game now. No upload replaces it, and the title asks which one to play.
    if (e.lost) forgetCloudChoice();
  });
  HouseData();
  CDAT();
  offerValues();
  Log::debug("EggManager started.");
}

void eggmanager::onDestroy() {
  books->finish();
  retireRecords(*this);  // an egg that is let go of afterwards would be saved without its house
  books->destroy();
  store() = {};
}

void eggmanager::loadLocalSession(std::function<void()> then) {
  if (store().loaded) return then();
  requireOpenableSaves();
  clearPlacesOfSaves();
  if (const auto failure = finishSaves())
    throw std::runtime_error("The last save can't be completed: " + failure->cause.message() + ".");
  after(1, [this, then = std::move(then)] {
    book([this] { open(); });
    then();
  });
}

void eggmanager::open() {
  finishRestore();
  const auto saves = savesOnDisk();
  const bool played = std::any_of(saves.begin(), saves.end(), [](auto& name) { return name.kind != "house"; });
  const bool known = openSession();
  currentuser = loadUser();
  if (!currentuser && !known && played) {
    currentuser = heirOfSaves();
    if (!currentuser) beginAnew();
  }
  openWorld();
}

void eggmanager::reload(std::function<void()> then) {
  book([this] {
    stage::post(evtSavesReplacing{});
    dropWorld();
    open();
  });
  stage::post(evtSavesReplaced{});
  after(1, std::move(then));
}

/// Nothing is left to play on with. The files are kept aside, and the title tells the player.
void eggmanager::beginAnew() {
  for (auto& name : savesOnDisk()) setAside(name);
  APP->RollbackFileDetected = false;
  stage::post(TumbkinSpecial{.corruptFile = "session.dat"});
}

void eggmanager::updateRun() { setLSItem("runs", std::min(500, getLSItem("runs", 0) + 1)); }

bool eggmanager::saveLocalSession() {
  books->stampSession();
  return books->saveAndWait();
}

bool eggmanager::saveAll(bool force) {
  if (!force) return saveLocalSession();
  books->settle();  // it notes what it has written, also over a record that is forced
  return bookAndWait([this] {
    saveLocalSession();
    for (auto& [id, egg] : home.eggs) egg->save(true);
    for (auto& egg : revivableEggs) egg->save(true);
    for (auto& [id, house] : home.houses) house->save(true);
    if (currentuser) currentuser->save(true);
  });
}

void eggmanager::dropWorld() {
  if (visit) leaveVisitMode();
  retireRecords(*this);
  for (auto& [id, egg] : home.eggs) egg->unwatch();
  books->startOver();
  home = {};
  revivableEggs.clear();
  currentuser.reset();
  APP->session.user.reset();
  APP->session.house.reset();
  APP->session.egg.reset();
}

void eggmanager::clearUserData(std::function<void()> then) {
  const auto coins = currentuser ? currentuser->coins : 0;
  book([&] {
    stage::post(evtSavesReplacing{});
    dropWorld();
    for (auto& name : savesOnDisk())
      if (name.kind != "session") setAside(name);
    setLSItem("users", nullptr);
    forgetCloudChoice();
    openWorld();
    currentuser->setCoins(coins);
  });
  stage::post(evtSavesReplaced{});
  after(1, std::move(then));
}

std::shared_ptr<modelHouse> eggmanager::getHouse(const std::string& id) {
  const auto it = houses().find(id);
  return it == houses().end() ? nullptr : it->second;
}

std::shared_ptr<modelHouse> eggmanager::getHouseByEgg(const modelEgg& egg) { return getHouse(egg.house_id); }

std::shared_ptr<modelHouse> playerWorld::houseOfType(const std::string& type) const {
  for (auto& name : housenames)
    if (const auto it = houses.find(name); it != houses.end() && it->second->housetype == type) return it->second;
  return nullptr;
}

std::shared_ptr<modelHouse> eggmanager::getHouseByType(const std::string& type) { return shown().houseOfType(type); }

std::shared_ptr<modelEgg> eggmanager::getEgg(const std::string& id) {
  const auto it = eggs().find(id);
  return it == eggs().end() ? nullptr : it->second;
}

std::shared_ptr<modelHouse> eggmanager::createHouse(const std::string& type) {
  auto house = stage::make<modelHouse>({.housetype = type, .user_id = currentuser->_id});
  enlist(house);
  books->save();
  return house;
}

void eggmanager::enlist(const std::shared_ptr<modelHouse>& house) {
  home.houses[house->_id] = house;
  currentuser->houses.push_back(house->_id);
  listHouses();
}

void eggmanager::forget(const std::shared_ptr<modelHouse>& house) {
  std::erase(currentuser->houses, house->_id);
  home.houses.erase(house->_id);
  listHouses();
  house->remove();
}

void eggmanager::listHouses() {
  auto& names = currentuser->houses;
  const auto& premade = HouseData().HPREMADE;
  const auto rank = [&](const std::string& name) {
    return std::ranges::find(premade, decomposeHouseNameOrID(name).type, &premadeHouse::name);
  };
  std::stable_sort(names.begin(), names.end(), [&](auto& a, auto& b) { return rank(a) < rank(b); });
  home.housenames = names;
}

std::shared_ptr<modelEgg> eggmanager::createEgg(const newEgg& e) {
  auto egg = stage::make<modelEgg>({.eggtype = e.eggtype,
                                    .user_id = currentuser->_id,
                                    .house_id = e.house ? e.house->_id : "",
                                    .slot = e.basketid,
                                    .noSave = e.temporary});
  for (auto& [trait, points] : e.perst) egg->person[trait] = points;
  if (!e.name.empty()) egg->name = e.name;
  // A clock that stands before the player's first day will be put right, and the egg must live then. One that is less
  // than a day behind may as well have been ahead on that first day.
  const double behind = currentuser->updated - wallTime();
  if (wallTime() < currentuser->created && behind > 86400) egg->leaps = {behind};
  const eggBody& body = egg->bodydata();
  egg->hp = body.maxhp;
  egg->setRaw(eggstat::food, body.food.step(body.food.baseidx + 2).val);
  egg->setRaw(eggstat::mood, body.mood.step(body.mood.baseidx + 1).val);
  egg->setRaw(eggstat::energy, .65 * body.energy.step(body.energy.baseidx).val);
  egg->setRaw(eggstat::clean, body.clean.has() ? body.clean.step(body.clean.baseidx + 1).val + 50 : 0);
  if (e.temporary) return egg;
  const auto gilded = e.house ? e.house->goldenBaskets : std::vector<int>();
  const bool kept = bookAndWait([&] {
    home.eggs[egg->_id] = egg;
    if (!e.house) return;
    e.house->eggs.push_back(egg->_id);
    if (e.eggtype == "golden") e.house->gildBasket(e.basketid);
  });
  if (kept) return egg;
  Log::error("Unable to create new egg?");
  if (e.house) e.house->goldenBaskets = gilded;
  egg->remove();
  return nullptr;
}

std::shared_ptr<modelEgg> eggmanager::loadEgg(const std::string& id) {
  if (const auto held = home.eggs.find(id); held != home.eggs.end()) return held->second;
  if (const auto waiting = books->included({"egg", id}))  // newer than its file
    return waiting->removed() ? nullptr : home.eggs[id] = std::static_pointer_cast<modelEgg>(waiting);
  auto egg = stage::make<modelEgg>({._id = id});
  auto found = modelBase::found::missing;
  try {
    found = egg->load();
  } catch (const std::system_error&) {  // out of reach for now: only this screen does without it
  }
  if (found != modelBase::found::good) {
    Log::error("Unable to load egg! {}", id);
    return nullptr;
  }
  return home.eggs[id] = egg;
}

void eggmanager::unloadEgg(const std::string& id) {
  const auto it = home.eggs.find(id);
  if (it == home.eggs.end() || inBasket(id)) return;
  it->second->unwatch();
  it->second->save();
  home.eggs.erase(it);
}

bool eggmanager::inBasket(const std::string& id) const {
  return std::any_of(home.houses.begin(), home.houses.end(), [&](auto& house) {
    return std::find(house.second->eggs.begin(), house.second->eggs.end(), id) != house.second->eggs.end();
  });
}

void eggmanager::forget(modelEgg& egg) {
  books->include(std::static_pointer_cast<modelBase>(egg.shared_from_this()));
  const auto leave = [&](playerWorld& world) {
    for (auto& [id, house] : world.houses) std::erase(house->eggs, egg._id);
    world.eggs.erase(egg._id);
  };
  leave(home);
  if (visit) leave(visit->world);
  if (egg.removed()) removeBuriedEggFromReviveList(egg._id);
}
