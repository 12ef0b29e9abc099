// The start of the game: reads the player's world from the disk, and mends it where a file is damaged or gone. Such a
// file costs at most what stood in it alone.
#include <set>
#include "app/app.h"
#include "app/store.h"
#include "app/wheelorder.h"
#include "data/eggmanager.h"
#include "data/housedata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/savefiles.h"
#include "framework/log.h"
#include "framework/savefile.h"
#include "stage/files.h"

using stage::make;

namespace {

constexpr std::size_t mostHouses = 50;  // far more than the wheel shows

const json standardSession = {{"version", 1000}, {"users", json::array()}, {"music", 1},    {"sfx", 1},
                              {"runs", 0},       {"reviewed", false},      {"liked", false}};

/// The oldest games kept the session as plain text.
json plainSession() {
  const auto file = stage::files::where().documents / "session.dat";
  const auto bytes = stage::files::read(file);
  if (!bytes || !bytes->starts_with('{') || stage::files::isFile(file.string() + "tmp")) return {};
  json data = qvSessionManager({.filename = "session.dat", .nocrypt = true}).data;
  return data.is_object() ? data : json();
}

template <class M>
std::vector<std::shared_ptr<M>> readAll(const std::vector<saveName>& names) {
  std::vector<std::shared_ptr<M>> good;
  for (auto& name : names) {
    auto model = make<M>({._id = name.id});
    if (model->load() == modelBase::found::good) good.push_back(std::move(model));
  }
  std::stable_sort(good.begin(), good.end(), [](auto& a, auto& b) { return a->updated > b->updated; });
  return good;
}

}  // namespace

bool eggmanager::openSession() {
  auto& s = store();
  s.items = plainSession();
  if (s.items.is_null()) s.items = readSave({"session", ""}).record;
  const bool read = !s.items.is_null();
  if (!read) s.items = standardSession;
  s.loaded = true;
  lastupdatetime = getLSItem("updated", wallTime());
  APP->session.houseidx = getLSItem("houseidx", wheelOrder::standard);
  if (getLSItem("deviceid", "").empty()) setLSItem("deviceid", generateRandomID());
  return read;
}

void eggmanager::openWorld() {
  if (!currentuser) {
    Log::debug("Creating first user!");
    currentuser = make<modelUser>();
  }
  APP->session.user = currentuser;
  loadUserHouses();
  openEggs();
  scanForReleasedCreatures();
  Log::debug("< House loading completed");
  markProgress();
  pickHouse();
  setLSItem("users", {currentuser->_id});
  APP->AT("gamestart");
}

/// The player whom the session names, else the one who played last. One who is named and lost is remade.
std::shared_ptr<modelUser> eggmanager::loadUser() {
  auto listed = getLSItem("users", std::vector<std::string>());
  std::erase_if(listed, [](auto& id) { return !saveName{"user", id}.valid(); });
  for (auto& id : listed) {
    auto user = make<modelUser>({._id = id});
    const auto found = user->load();
    if (found == modelBase::found::good) return user;
    if (found == modelBase::found::missing) Log::error("   loadUser: Unable to load user! {}", user->problem);
    if (found == modelBase::found::damaged) Log::debug("The data of user {} is corrupted.", id);
  }
  const auto others = readAll<modelUser>(savesOnDisk("user"));
  if (!others.empty()) return others[0];
  if (listed.empty()) return nullptr;
  tellLost({"user", listed[0]});
  auto remade = make<modelUser>({._id = listed[0]});
  remade->loaded = remade->reset = true;
  return remade;
}

/// Session and user are lost together: a new player takes over the houses and eggs, if any are left.
std::shared_ptr<modelUser> eggmanager::heirOfSaves() {
  if (readAll<modelHouse>(savesOnDisk("house")).empty() && readAll<modelEgg>(savesOnDisk("egg")).empty())
    return nullptr;
  tellLost({"session", ""});
  auto heir = make<modelUser>();
  heir->reset = true;
  return heir;
}

/// Answers the names of those that are gone.
std::vector<std::string> eggmanager::loadListedHouses() {
  std::vector<std::string> lost;
  std::erase_if(currentuser->houses, [&](const std::string& name) {
    if (home.houses.size() == mostHouses || home.houses.contains(name) || !saveName{"house", name}.valid()) return true;
    auto house = make<modelHouse>({._id = name, .user_id = currentuser->_id});
    const auto found = house->load();
    if (found == modelBase::found::missing) {
      Log::error("   loadHouse: Unable to load house! {}", house->problem);
      tellLost({"house", name});
      lost.push_back(name);
      return true;
    }
    if (found == modelBase::found::damaged) house->loaded = house->reset = true;
    home.houses[name] = house;
    return false;
  });
  listHouses();
  return lost;
}

void eggmanager::loadUserHouses() {
  const auto lost = loadListedHouses();
  // A list that was lost or is older than its houses: each type that is missing comes back from the disk.
  auto others = savesOnDisk("house");
  std::erase_if(others, [&](auto& name) { return home.houses.contains(name.id); });
  for (auto& house : readAll<modelHouse>(others))
    if (!getHouseByType(house->housetype)) enlist(house);
  // A lost house is remade only when there is no other one of its type.
  const auto provide = [&](const std::string& type, bool given) {
    if (getHouseByType(type)) return;
    const auto named = [&](auto& name) { return decomposeHouseNameOrID(name).type == type; };
    if (const auto name = std::ranges::find_if(lost, named); name != lost.end()) {
      auto house = make<modelHouse>({._id = *name, .user_id = currentuser->_id});
      house->loaded = house->reset = true;
      enlist(house);
    } else if (given) {
      createHouse(type);
    }
  };
  for (auto& house : HouseData().HPREMADE) provide(house.name, house.isGivenAt(stage::clock::wall()));
  provide("standard", true);
  for (auto& name : lost)
    if (!home.houses.contains(name))
      Log::debug("Removing house \"{}\" from user house list: house file could not be loaded!", name);
}

void eggmanager::openEggs() {
  for (auto& name : home.housenames) {
    auto& house = *home.houses[name];
    std::set<int> taken;
    std::erase_if(house.eggs, [&](const std::string& id) {
      if (home.eggs.contains(id)) return true;
      auto egg = make<modelEgg>({._id = id});
      const auto found = egg->load();
      if (found == modelBase::found::foreign) return false;  // it keeps its basket
      if (found == modelBase::found::missing) tellLost({"egg", id});
      if (found != modelBase::found::good) {
        Log::error("Unable to load egg! {}", egg->problem);
        return true;
      }
      // An older copy of the house may not know yet that the egg has left.
      if (egg->status == eggstate::hatched || egg->status == eggstate::buried) return true;
      // Who has no basket of its own is given one in `scanForReleasedCreatures`.
      if (egg->slot < 1 || egg->slot > modelHouse::basketMax || !taken.insert(egg->slot).second) return true;
      egg->house_id = name;
      home.eggs[id] = egg;
      return false;
    });
  }
}

/// A player who had come far does not see the tutorials again when the record had to be remade. Newcomers care for the
/// tutorial's egg.
void eggmanager::markProgress() {
  const auto& hatched = currentuser->encyc.releasedeggs;
  for (auto& [id, house] : home.houses)
    if (house->reset && !hatched.empty()) house->unlockBasket(2);
  const bool adopted = std::ranges::any_of(home.eggs, [](auto& egg) { return !egg.second->bodydata().tutorial; });
  if (!currentuser->reset || (hatched.empty() && !adopted)) return;
  currentuser->endFirstPlay();
  currentuser->sess("tutHouse", "nocontinue");
}

void eggmanager::pickHouse() {
  const int slot = APP->session.houseidx;
  if (slot >= wheelOrder::castle && slot <= wheelOrder::haunted)
    APP->session.house = getHouseByType(wheelOrder::houses.at(static_cast<std::size_t>(slot - 1)));
}
