#include <sys/stat.h>
#include "data/backup.h"
#include "data/booking.h"
#include "data/critterdata.h"
#include "data/events/records.h"
#include "data/forecast.h"
#include "data/housedata.h"
#include "framework/timestamp.h"
#include "household.h"
#include "stage/notices.h"

namespace fs = std::filesystem;
using stage::notices::scheduled;

TEST_CASE("The player, a house and an egg are damaged at once: everything else comes home") {
  household h;
  const auto bo = h.adopt("Bo", 2), ida = h.adopt("Ida", 3), lost = h.adopt("Lost", 4);
  const auto kay = h.adopt("Kay", 2, "fire", "enchanted");
  const auto hatched = h.adopt("Hatched", 5);
  hatched->status = eggstate::hatched;
  h.house("enchanted").addCritter(makeCritterData({.id = "normalnormal", .egg_id = hatched->_id, .yard = 1}));
  h.house().removeEggById(hatched->_id, true);
  hatched->save();
  h.house("enchanted").coins = 4321;
  const std::string standard = h.house()._id, player = h.user()._id;

  h.restart([&] {
    h.damage({"user", player});
    h.damage({"house", standard});
    h.damage({"egg", lost->_id});
  });
  CHECK(h.damagedFiles() >= 3);
  CHECK(APP->RollbackFileDetected);
  CHECK_FALSE(APP->CorruptedFileDetected);
  CHECK(h.user()._id == player);
  CHECK(h.user().sess("tutAll") == "done");
  CHECK(h.user().houses.size() == 3);
  CHECK(h.house("enchanted").coins == 4321);
  CHECK(h.house("enchanted").getEggInBasket(2)->name == "Kay");
  CHECK(h.house().getEggInBasket(2)->name == "Bo");
  CHECK(h.house().getEggInBasket(3)->name == "Ida");
  CHECK(h.house().getEggs().size() == 2);
  REQUIRE(h.user().encyc.releasedeggs.size() == 1);
  CHECK_FALSE(h.user().encyc.releasedeggs[0]->inzoo);

  h.restart();
  CHECK_FALSE(APP->RollbackFileDetected);  // told once
  CHECK(h.house().getEggs().size() == 2);
}

TEST_CASE("A newcomer whose record is lost gets the lessons back") {
  for (const bool farther : {false, true}) {
    household h;
    h.adopt("First", 2, "tutorial");
    if (farther) h.adopt("Second", 3);
    const saveName player{"user", h.user()._id};
    h.restart([&] { h.damage(player); });
    CHECK(h.user().playedThrough() == farther);
  }
}

TEST_CASE("Only plain files and the game's own folders are saves: nobody's files are behind them") {
  household h;
  h.house().coins = 777;
  const auto documents = h.folders.documents(), own = h.folders.base / "own";
  const std::vector<fs::path> files = {own / "thesis.odt", own / "useraaaaa.tmk", own / "backup" / "thesis.odt"};
  const auto temporary = stage::files::where().temporary;
  h.restart([&] {
    fs::create_directories(own / "backup");
    for (auto& file : files) REQUIRE(stage::files::write(file, "mine"));
    for (auto& folder : {documents / "restored", documents / "arriving", documents / ".saved", documents / ".saving",
                         documents / "damaged", documents / "device", temporary}) {
      fs::remove_all(folder);
      fs::create_directory_symlink(own, folder);
    }
    fs::create_symlink(files[1], documents / "useraaaaa.tmk");
    CHECK_THROWS(clearPlacesOfSaves());  // the own game may lie behind it
    fs::remove(documents / "useraaaaa.tmk");
    for (auto name : {"session.dattmp", "egga1b2c.tmk"}) {
      fs::remove(documents / name);
      REQUIRE(::mkfifo((documents / name).c_str(), 0600) == 0);
    }
    stage::files::setFolders(stage::files::where());
  });
  CHECK(h.house().coins == 777);
  CHECK(packSaves(h.folders.base / "x.zip").empty());
  h.damage({"house", h.house()._id});
  h.restart();
  for (auto& file : files) CHECK(stage::files::read(file) == "mine");
  CHECK(std::distance(fs::directory_iterator(own), {}) == 3);

  h.restart([&] {
    fs::remove(documents / "session.dattmp");
    fs::create_directories(documents / "session.dattmp" / "full");  // is no save, and in nobody's way
  });
  setLSItem("asked", 1);
  h.restart();
  CHECK(getLSItem("asked", 0) == 1);
}

TEST_CASE("Lists that are far too long cost no time, and nobody a place") {
  household h;
  const auto first = h.adopt("First", 2), second = h.adopt("Second", 2);
  for (int i = 0; i < 2000; ++i) {
    h.user().houses.push_back(fmt::format("a{:04}", i));
    h.house().getBackyard(3)->critters.push_back(makeCritterData({.id = "cloudcute", .egg_id = std::to_string(i)}));
  }
  h.restart();
  CHECK(h.user().houses.size() == 3);
  CHECK(savesOnDisk("house").size() == 3);
  CHECK(h.house().getBackyard(3)->critters.size() < 100);
  CHECK(h.house().getEggInBasket(2)->name == "First");
  CHECK(h.house().getEggs().size() == 2);
}

TEST_CASE("An id inside a record is never a path") {
  household h;
  const auto foreign = h.folders.base / "x.tmk";
  REQUIRE(stage::files::write(foreign, "somebody else's"));
  std::filesystem::create_directory(h.folders.documents() / "egg");
  h.user().houses.push_back("a/b");
  h.house().eggs.push_back("/../../x");
  h.restart();
  CHECK(h.user().houses.size() == 3);
  CHECK(stage::files::read(foreign) == "somebody else's");
  h.house().coins = 777777;
  h.restart();
  CHECK(h.house().coins == 777777);
}

TEST_CASE("Eggs that no house lists: creatures, the dead, and one whose house was not saved any more") {
  household h;
  const auto egg = [&](const std::string& name, eggstate status, double age) {
    const auto e = h.adopt(name, 1);
    e->status = status;
    e->created -= age;
    e->save();
    h.house().removeEggById(e->_id, true);
    return e->_id;
  };
  const double grown = 30 * 86400;
  egg("Old", eggstate::hatched, grown);
  egg("Overdue", eggstate::idle, grown);
  const auto dead = egg("Dead", eggstate::dead, 60);
  egg("Buried", eggstate::buried, 60);
  h.restart();
  REQUIRE(h.house().getEggs().size() == 1);
  CHECK(h.house().getEggs()[0]->name == "Overdue");
  REQUIRE(h.user().encyc.releasedeggs.size() == 1);
  CHECK(h.user().encyc.releasedeggs[0]->name == "Old");
  CHECK(h.user().encyc.hatchedeggs.contains("normalnormal"));
  CHECK(h.user().getReleasedCritters(h.house()._id).size() == 1);
  REQUIRE(h.manager().revivableEggs.size() == 1);
  CHECK(h.manager().removeBuriedEggFromReviveList(dead));
  CHECK_FALSE(h.manager().removeBuriedEggFromReviveList(dead));
}

TEST_CASE("Saves of the oldest game and of a later one") {
  household h;
  const auto later = h.adopt("Later", 1);
  const auto session = h.folders.documents() / "session.dat";
  h.restart([&] {
    json record = readSave({"egg", later->_id}).record;
    record["eggtype"] = "not yet laid";
    writeSave({"egg", later->_id}, record);
    const std::string plain = readSave({"session", ""}).record.dump();  // kept as text, once
    REQUIRE(stage::files::write(session, plain));
  });
  CHECK(h.house().eggs == std::vector{later->_id});
  CHECK(h.house().getEggs().empty());
  CHECK(savesOnDisk("egg").size() == 1);
  CHECK_FALSE(APP->RollbackFileDetected);
  h.restart();
  CHECK_FALSE(stage::files::read(session)->starts_with('{'));
  CHECK(savesOnDisk("user").size() == 1);
}

TEST_CASE("A deleted egg does not come back, and a new game keeps only the coins") {
  household h;
  h.adopt("Gone", 1);
  h.restart();
  const auto gone = h.house().getEggInBasket(1);
  gone->name = "Changed";
  gone->save();
  h.house().removeEggById(gone->_id);
  gone->save(true);
  CHECK(savesOnDisk("egg").empty());
  h.restart();
  CHECK(h.user().encyc.releasedeggs.empty());

  h.adopt("Bo", 1);
  h.user().coins = 12345;
  setLSItem("music", 0);
  setLSItem("cloudsave", "savegame_001");
  const std::string before = h.user()._id;
  h.manager().clearUserData([] {});
  h.restart();
  CHECK(h.user()._id != before);
  CHECK(h.user().coins == 12345);
  CHECK(h.house().eggs.empty());
  CHECK(savesOnDisk("egg").empty());
  CHECK(getLSItem("music", 1) == 0);
  CHECK(getLSItem("cloudsave", "") == "");
}

TEST_CASE("A visit shows the other player's world and never writes it over the player's own") {
  household h;
  const auto bo = h.adopt("Bo", 1);
  h.user().wyndholm.friends = {{{"UN", "Zed"}, {"H", 1}}};
  const json egg{{"_id", "zzzzz"}, {"name", "Maxim"}, {"slot", 2}, {"eggtype", 2}};
  const json result = {
      {"UN", "Zed"},
      {"H", 44},
      {"B8H", 7},
      {"B8EN", "Maximilian"},
      {"sharedData", {{"houses", {{{"_id", "abcde"}, {"housetype", 2}, {"eggs", json::array({egg})}}}}}}};
  APP->session.houseidx = 3;
  h.manager().enterVisitMode(result);
  APP->session.houseidx = 1;
  h.manager().enterVisitMode(result);  // from one visit to the next
  CHECK(APP->session.visiting);
  CHECK(h.manager().houses().size() == 1);
  CHECK(h.house("enchanted").getEggInBasket(2)->name == "Maximilian");
  CHECK(h.manager().visit->BH[7] == 7);
  CHECK(h.manager().getLongestServingEgg() == bo);

  h.house("enchanted").coins = 99;
  h.user().coins = 5;
  CHECK(bookAndWait([&] { h.house("enchanted").adjustCoins({.coins = 7}); }));
  h.manager().saveAll(true);
  CHECK(savesOnDisk("egg").size() == 1);
  CHECK(savesOnDisk("house").size() == 3);

  h.manager().leaveVisitMode();
  CHECK(APP->session.houseidx == 3);
  h.restart();
  CHECK(h.user().houses.size() == 3);
  CHECK(h.user().wyndholm.friends[0]["H"] == 44);
  CHECK(h.house().getEggInBasket(1)->name == "Bo");
}

TEST_CASE("Costumes are scored by the number of pieces, and those for Halloween far higher") {
  household h;
  const auto dress = [&](int basket, std::vector<std::string> clothes) {
    const auto egg = h.adopt("Egg", basket);
    for (auto& id : clothes) egg->visuals.push_back(std::make_shared<VisualEntry>(VisualEntry{.id = id}));
    return egg->_id;
  };
  dress(1, {"iNormal", "mNormal"});
  dress(2, {"iNormal", "mNormal", "httiara", "actie"});
  const auto witch = dress(3, {"iNormal", "mNormal", B.halloweenCostumes[0]});
  const auto dead = h.manager().getEgg(dress(4, {"iNormal", "mNormal", B.halloweenCostumes[0], "actie"}));
  dead->status = eggstate::dead;
  dead->created = 1;
  const auto starved = h.manager().getEgg(dress(5, {"iNormal", "mNormal", B.halloweenCostumes[0], "actie"}));
  starved->foodupdate = wallTime() - 40 * 86400.;  // nobody has looked since
  starved->created = 2;
  const auto oldest = h.manager().getLongestServingEgg();
  CHECK((oldest && oldest != dead && oldest != starved));
  const auto best = h.manager().updateCostumedEggList();
  REQUIRE(best.size() == 2);
  CHECK(best[0].eggid == witch);
  CHECK(best[0].score == 103);
}

TEST_CASE("Reminders tell of the first need and of the first gift") {
  household h;
  const auto egg = h.adopt("Bo", 1);
  const double now = wallTime();
  egg->idle();
  egg->at(eggstat::food).value = 7500;
  egg->at(eggstat::mood).value = 7140;
  egg->at(eggstat::energy).value = 10000;
  egg->setRaw(eggstat::clean, 9700);
  egg->foodupdate = egg->moodupdate = egg->energyupdate = egg->cleanupdate = now;
  for (auto* next : {&egg->foodupdate, &egg->cleanupdate}) *next += 216;
  egg->moodupdate += 144;
  egg->energyupdate += 432;
  const auto f = foresee(*egg, now);
  CHECK(f.needed == eggstat::food);
  CHECK(f.need == now + 21600);

  auto& critters = h.house().getBackyard(1)->critters;
  for (double due : {9000., 7200.}) {
    critters.push_back(makeCritterData({.id = "cloudcute", .egg_id = "egg" + std::to_string(int(due)), .yard = 1}));
    critters.back()->timestamp = now + due;
    critters.back()->hasreward = false;
  }
  critters.push_back(makeCritterData({.id = "cloudcute", .egg_id = "full", .yard = 1}));
  critters.back()->timestamp = now + 60;
  critters.back()->hasreward = true;
  h.manager().scheduleNotifications();
  const auto gift =
      std::find_if(scheduled().begin(), scheduled().end(), [](auto& n) { return n.custom.contains("critter"); });
  REQUIRE(gift != scheduled().end());
  CHECK(gift->custom["critter"] == "egg7200");
  CHECK(gift->due == now + 7200);
  CHECK(
      std::any_of(scheduled().begin(), scheduled().end(), [](auto& n) { return n.alert.starts_with("Bo is hungry"); }));
  stage::notices::cancelAll();
}

TEST_CASE("A house that is given away comes only between its dates") {
  const std::string from = "2026-05-01T00:00:00Z", to = "2026-05-08T00:00:00Z";
  const auto first = makeTimeStamp(from), last = makeTimeStamp(to) - 1;
  const auto given = [](const premadeHouse& house, std::int64_t now) { return house.isGivenAt(now); };
  for (auto now : {first - 1, last + 1}) {
    CHECK(given({.name = "haunted"}, now));
    CHECK_FALSE(given({"haunted", from, to}, now));
  }
  for (auto now : {first, last}) CHECK(given({"haunted", from, to}, now));
}

TEST_CASE("Tables: a creature for every egg, and art for every house and month") {
  household h;
  std::size_t kinds = 0;
  for (auto& type : lookupTypes())
    for (const std::string trait : lookupPerst) {
      const auto* kind = critterdata::getData(type == "tutorial" ? type : type + trait);
      CAPTURE(type);
      CAPTURE(trait);
      REQUIRE(kind);
      CHECK(kind->egg == type);
      CHECK(kind->update > 0);
      kinds += type != "tutorial" || trait == "normal";
    }
  CHECK(CDAT().size() == kinds);

  for (auto& [name, type] : HouseData().HTYPES)
    for (int m = 1; m <= 12; ++m) {
      const std::string month = fmt::format("m{:02}", m);
      CAPTURE(name);
      CHECK(houseArt(type, &HouseType::normal, &HouseState::houses, month));
      CHECK(houseArt(type, &HouseType::normal, &HouseState::signs, month));
      CHECK(houseArt(type, &HouseType::normal, &HouseState::gates, month));
    }
  const auto ground = [](const char* month) { return houseType("standard").bgs.at(month)->img; };
  CHECK(ground("m12") == ground("m02"));
  CHECK(ground("m02") != ground("m03"));
  CHECK(decomposeHouseNameOrID("housestandardabcde").type == "standard");
  CHECK(decomposeHouseNameOrID("enchantedabcde").type == "enchanted");
  CHECK(decomposeHouseNameOrID("abc").type == "standard");
}
