#include <doctest/doctest.h>
#include "../freshfolders.h"
#include "data/dbtable.h"
#include "data/dbtypes.h"
#include "data/modelhouse.h"
#include "egg/clothslotspots.h"
#include "framework/localizer.h"
#include "items/dbmanager.h"
#include "items/itembase.h"
#include "stage/clock.h"

namespace {

struct pantry {
  freshFolders folders{SOURCE_FOLDER "/assets"};
  dbmanager items;
};

struct household : pantry {
  std::shared_ptr<modelHouse> house = stage::make<modelHouse>({.noSave = true});
  std::shared_ptr<ItemBase> joined(const std::string& id) {
    return std::make_shared<ItemBase>(loadDatabaseForId(id), house->getItem(id), house);
  }
};

}  // namespace

TEST_CASE_FIXTURE(pantry, "every item that the game names is there, with its picture and its texts") {
  for (const char* id : {"fdchicken",       "fdtofudog",       "fdcornucopia",
                         "fdtdayturkey",    "fdjoyfulcupcake", "fdgoo",
                         "fdcoffee",        "fdcandy",         "fdbsteerenergy",
                         "fdbluebreakfast", "clegyptcloth",    "htvikinghelmet",
                         "httophatblack",   "httiara",         "htmariachihat",
                         "htcatearsblue",   "htbear",          "htaviatorhelmet",
                         "ontuxedo",        "oncardboard",     "eyreadingglassesblack",
                         "eymonacleyellow", "acstarearings",   "acgoldchain",
                         "acfurstole",      "oneggshirtblack", "oneggdresspink",
                         "htegghatwhite",   "medicine_tumee",  "fdsleepytimetea"}) {
    CAPTURE(id);
    CHECK(loadDatabaseForId(id));
  }

  const json eggs = readDataTree("data/eggtypes.json");
  for (auto& [type, body] : eggs["types"].items())
    for (auto& part : body["face"]) {
      CAPTURE(type);
      CHECK(loadDatabaseForId(part));
    }

  localizer().load("en");
  const std::string pictures = *stage::files::read(SOURCE_FOLDER "/assets/art/pictures.tsv");
  std::map<std::string, json> sheets;
  for (std::size_t i = 0; i < itemTables; ++i)
    for (auto& row : itemRows(std::string(DBTypes::names[i]))) {
      CAPTURE(row->id);
      CHECK(localizer().has("itm_" + row->id));
      CHECK(localizer().has("itmd_" + row->id));
      if (row->sheet.empty()) {
        CHECK(pictures.find("art/" + row->icon + ".png") != std::string::npos);
        continue;
      }
      const std::string folder = DBTypes::getTypeNames(row->type & ~DBTypes::CLOTHES).at(0);
      json& sheet = sheets[folder + "/" + row->sheet];
      if (sheet.is_null())
        sheet = json::parse(stage::files::read(GAME_ASSETS "/art/props/" + folder + "/" + row->sheet + ".json")
                                .value_or("{\"frames\": []}"));
      const auto frame = static_cast<std::size_t>(std::get<int>(row->img.value()) - 1);
      REQUIRE(frame < sheet["frames"].size());
      const std::string name = sheet["frames"][frame]["name"];
      if (name.starts_with(row->id.substr(0, 2))) CHECK(name == row->id);
    }
}

TEST_CASE_FIXTURE(pantry, "what is on offer and what can be found") {
  const auto count = [&](const char* type) { return items.getByNames({type}).size(); };
  CHECK(count("food") == 0);
  CHECK(!items.getById("fdapple", "food"));
  CHECK(loadDatabaseForId("fdapple"));
  CHECK(loadDatabaseForId("clingtolifepotion")->src == "medicine");
  CHECK(!loadDatabaseForId("fdnothing"));

  items.load({"food", "coin"});
  const auto food = count("food");
  CHECK(food == itemRows("food").size());
  CHECK(items.getById("fdapple") == loadDatabaseForId("fdapple"));
  items.load({"tutorial"});
  CHECK(count("food") == food + 1);
  CHECK(count("toys") == 0);
  items.load({"clothes"}, true);
  CHECK(!items.isLoaded("food"));
  CHECK(count("hat") < count("clothes"));

  const auto ids = [](const itemRowList& rows) {
    std::vector<std::string> all;
    for (auto& row : rows) all.push_back(row->id);
    return all;
  };
  items.load({"food", "tutorial"}, true);
  CHECK(ids(items.getByType(DBTypes::BOOKS | DBTypes::HYGENE)) ==
        std::vector<std::string>{"bktutorialbook", "cltutorialsponge"});
  const auto held = [](const char* id) { return std::make_shared<InventoryRecord>(InventoryRecord{.id = id}); };
  const std::vector records{held("fdtutorialapple"), held("clsponge"), held("fdapple")};
  CHECK(ids(items.getItems(records)) == std::vector<std::string>{"fdtutorialapple", "fdapple"});
  CHECK(ids(items.getItems(records, "food")) == std::vector<std::string>{"fdapple"});

  CHECK(items.clothesByIndex(16)->id == "mCrystal");
  CHECK(items.clothesByIndex(19)->id == "mNormal");
  for (int wornOffline : {35, 70, 146, 210, 218, 261}) CHECK(items.clothesByIndex(wornOffline));
  CHECK(!items.clothesByIndex(0));
  CHECK(!items.clothesByIndex(5000));
}

TEST_CASE_FIXTURE(pantry, "an item's id tells its table, a type its names") {
  for (auto [id, table] : {std::pair{"fdapple", "food"},
                           {"clsponge", "hygene"},
                           {"bkduck", "books"},
                           {"httiara", "clothes"},
                           {"chillpill", "medicine"}}) {
    CHECK(loadItemDatabaseForItem(id) == table);
    CHECK(loadDatabaseForId(id)->src == table);
  }
  // Two that stand elsewhere are found all the same.
  for (const char* id : {"clingtolifepotion", "fdtutorialapple"})
    CHECK(loadDatabaseForId(id)->src != loadItemDatabaseForItem(id));
  CHECK(DBTypes::getTypeNames(DBTypes::ACC | DBTypes::FOOD) == std::vector<std::string>{"food", "acc"});
  CHECK(DBTypes::getTypeNamesAsText(DBTypes::ACC | DBTypes::FOOD) == "food, acc, ");
  CHECK(DBTypes::getTypeNames(0).empty());
}

TEST_CASE_FIXTURE(household, "the lists show an item within its dates, and always what the house holds") {
  const std::int64_t now = stage::clock::wall();
  const struct {
    std::int64_t from, to;
    bool priceless, listed;
  } table[] = {{0, 0, false, true},
               {0, 0, true, false},
               {now - 60, now + 60, false, true},
               {now + 60, 0, false, false},
               {now - 120, 0, false, true},
               {0, now - 60, false, false},
               {0, now + 60, false, true},
               {now - 60, now + 60, true, false}};
  for (auto& t : table) {
    auto row = *loadDatabaseForId("fdapple");
    row.startDateOS = t.from, row.endDateOS = t.to, row.priceless = t.priceless;
    ItemBase item(std::make_shared<const ItemDef>(row), nullptr, house);
    CHECK(item.isListed() == t.listed);
    item.incCount();
    CHECK(item.isListed());
    item.decCount();
  }
}

TEST_CASE_FIXTURE(household, "pieces and uses are counted in the house's own record") {
  auto apple = joined("fdapple"), sponge = joined("clsponge");
  apple->decUse();
  apple->adjustCount(-1);
  CHECK(!apple->owns());
  apple->adjustCount(2);
  apple->decUse();
  CHECK(apple->getCount() == 1);
  CHECK(house->getItem("fdapple")->count == 1);
  joined("fdapple")->incCount();
  std::make_shared<ItemBase>(loadDatabaseForId("fdapple"), nullptr, house)
      ->incCount();  // one that nobody has joined yet
  CHECK(apple->getCount() == 3);
  apple->adjustCount(-5);
  CHECK(!apple->owns());
  CHECK(!house->hasItem("fdapple"));

  // A wrapper outlives its record, and the house gets a new stack meanwhile.
  apple->incCount();
  joined("fdapple")->decUse();
  CHECK(!apple->owns());
  joined("fdapple")->adjustCount(5);
  apple->decUse();
  CHECK(house->getItem("fdapple")->count == 4);

  sponge->incCount();
  CHECK(sponge->getUse() == 3);
  for (int left : {2, 1}) {
    sponge->decUse();
    CHECK(sponge->getUse() == left);
  }
  sponge->decUse();
  CHECK(!house->hasItem("clsponge"));

  // Records may come with the uses of several pieces.
  house->adjustItem("clsponge", {.count = 1, .uses = 3});
  house->getItem("clsponge")->uses = 5;
  items.load({"hygene"});
  for (auto& item : items.getByNames({"hygene"}, house)) {
    CHECK(item->owns() == (item->id() == "clsponge"));
    if (item->owns()) CHECK(item->getCount() == 2);
    if (item->owns()) CHECK(item->getUse() == 2);
  }
}

TEST_CASE("a worn item sits where its first slot says") {
  CHECK(std::get<double>(getMSlot(8).fy) == 170);
  CHECK(std::get<double>(getMSlot({9, 1}).fy) == 240);
  for (int none : {0, -3, 12}) CHECK(&getMSlot(none) == &getMSlot(7));
  CHECK(&getMSlot(std::vector<int>{}) == &getMSlot(7));
}
