#include "data/cloudsave.h"
#include "data/backup.h"
#include "data/booking.h"
#include "framework/dir.h"
#include "household.h"
#include "stage/archive.h"
#include "stage/foreign.h"
#include "toldlibrary.h"

namespace fs = std::filesystem;
using namespace cloudsave;

namespace {

/// A cloud that keeps archives in memory and does what a test tells it.
class testCloud : public toldLibrary {
 public:
  std::map<std::string, std::string> archives;
  int state = kStatusSignedOut;
  int fails = 0;  // the error with which the next transfer ends
  int uploads = 0;

  int cloudsaveGetStatus() override { return state; }
  void cloudsaveSignIn() override { state = fails ? std::exchange(fails, 0) : kStatusSignedIn; }
  void cloudsaveSignOut() override { state = kStatusSignedOut; }
  std::optional<std::vector<cloudSave>> cloudsaveGetSaveList(bool) override {
    if (!signedIn()) return {};
    std::vector<cloudSave> all;
    for (auto& [name, bytes] : archives) all.push_back({name});
    return all;
  }
  bool cloudsaveUploadData(const cloudTransfer& t) override {
    if (!signedIn()) return false;
    ++uploads;
    if (fails)
      state = std::exchange(fails, 0);
    else
      archives[t.savename] = stage::files::read(t.filename).value();
    return true;
  }
  bool cloudsaveDownloadData(const cloudTransfer& t) override {
    if (!signedIn()) return false;
    if (fails)
      state = std::exchange(fails, 0);
    else
      REQUIRE(stage::files::write(t.filename, archives[t.savename]));
    return true;
  }

 private:
  bool signedIn() {
    if (state != kStatusSignedIn) cloudsaveSignIn();
    return state == kStatusSignedIn;
  }
};

struct cloudPlayer : household {
  std::shared_ptr<testCloud> cloud = std::make_shared<testCloud>();
  cloudPlayer() { connect(); }
  void connect() {
    APP->library = cloud;
    APP->cloudsave = stage::makeFrom<addonCloudsave>();
  }
  int upload(const std::string& name = "savegame_001") {
    int code = 1;
    APP->cloudsave->uploadSaves(name, [&](auto& a) { code = a.errorCode; });
    pass(5000);
    return code;
  }
  int download(const std::string& name = "savegame_001") {
    int code = 1;
    APP->cloudsave->downloadSaves(name, [&](auto& a) { code = a.errorCode; });
    pass(5000);
    return code;
  }
  /// Everything that the player owns, as it lies on the disk.
  json saved() const {
    json all = json::object();
    for (auto& name : savesOnDisk()) {
      all[name.file()] = readSave(name).record;
      all[name.file()].erase("updated");  // the time of the last save
    }
    return all;
  }
};

}  // namespace

TEST_CASE("A game goes to the cloud and comes back on an empty device") {
  cloudPlayer h;
  h.adopt("Bo", 2);
  h.user().coins = 777;
  setLSItem("music", 0);
  CHECK(h.upload() == 0);
  CHECK(h.upload("savegame_002") == 0);
  CHECK(h.cloud->uploads == 1);                          // the second one came too soon
  setLSItem("lastcloudsave", wallTime() + 365 * 86400);  // the clock was ahead once
  CHECK(h.upload() == 0);
  CHECK(h.cloud->uploads == 2);
  const auto before = h.saved();

  h.end();
  fs::remove_all(h.folders.documents());
  stage::files::setFolders(stage::files::usual(SOURCE_FOLDER "/assets", fs::relative(h.folders.base)));
  h.open();
  h.connect();
  h.adopt("Other", 1);
  CHECK(h.user().coins == 0);
  const auto stale = h.manager().currentuser;
  CHECK(h.download() == 0);
  CHECK(h.user().coins == 777);
  CHECK(h.house().getEggs().size() == 1);
  CHECK(h.house().getEggInBasket(2)->name == "Bo");
  CHECK(getLSItem("music", 1) == 0);
  stale->coins = 1;
  stale->save(true);  // who still holds the old player can't write it back
  h.restart();
  auto after = h.saved();
  after["session.dat"] = before["session.dat"];  // counts the uploads of this device
  CHECK(after == before);
}

TEST_CASE("Whatever is wrong with a cloud save, the device stays as it was") {
  cloudPlayer h;
  h.adopt("Bo", 2);
  REQUIRE(h.upload() == 0);
  const std::string good = h.cloud->archives["savegame_001"];
  h.house().getEggInBasket(2)->name = "Later";
  h.manager().saveAll();
  const auto before = h.saved();

  const auto packed = [&](std::map<std::string, std::string> files) {
    const auto folder = h.folders.base / "pack";
    fs::create_directories(folder);
    std::vector<fs::path> paths;
    for (auto& [name, text] : files) {
      paths.push_back(folder / name);
      REQUIRE(stage::files::write(paths.back(), text));
    }
    REQUIRE(stage::archive::pack(h.folders.base / "x.zip", paths));
    return stage::files::read(h.folders.base / "x.zip").value();
  };
  const std::string session = R"({"users":["a"]})", user = R"({"version":1018,"houses":[]})";
  // As the first versions wrote it: the name stands further in.
  const std::string egg = json{{"stats", {{"name", std::string(stage::longestForeign - 100, 'x')}}}}.dump();
  const std::vector<std::pair<std::string, std::string>> broken = {
      {"cut off", good.substr(0, good.size() / 2)},
      {"empty", ""},
      {"without a player", packed({{"session.dattmp", session}})},
      {"with a torn record",
       packed({{"session.dattmp", session}, {"useratmp", user}, {"usera.tmktmp", "{\"coins\":"}})},
      {"with a foreign file", packed({{"session.dattmp", session}, {"usera.tmktmp", user}, {"run.sh", "#!"}})},
      {"with names that the player's record could not hold", packed({{"session.dattmp", session},
                                                                     {"usera.tmktmp", user},
                                                                     {"egga.tmktmp", egg},
                                                                     {"eggb.tmktmp", egg},
                                                                     {"eggc.tmktmp", egg},
                                                                     {"eggd.tmktmp", egg}})},
  };
  for (auto& [what, bytes] : broken) {
    CAPTURE(what);
    h.cloud->archives["savegame_001"] = bytes;
    CHECK(h.download() == kErrorUnknown);
    CHECK(h.saved() == before);
    CHECK(h.house().getEggInBasket(2)->name == "Later");
  }
  h.cloud->fails = kErrorNetworkFailure;
  CHECK(h.download() == kErrorNetworkFailure);
  CHECK(h.saved() == before);
  CHECK(h.download("../savegame_001") == kErrorUnknown);

  for (auto name : {"../usera.tmk", "user/a.tmk", "usera.tmk.sh", "user.tmk", "session.dat2", "catb.tmk"})
    CHECK_MESSAGE(!saveName::parse(name), name);
}

TEST_CASE("A restore that was cut off after its one step is completed by the next start") {
  cloudPlayer h;
  h.adopt("Cloud", 1);
  REQUIRE(h.upload() == 0);
  const auto documents = h.folders.documents();
  const auto restored = documents / "restored", arriving = documents / "arriving";
  // What the step leaves: the new saves complete in a folder, the old ones still in their place.
  const auto prepare = [&](const fs::path& folder) {
    fs::create_directories(folder);
    for (auto& name : savesOnDisk()) {
      readSave(name);
      fs::copy_file(documents / name.file(), folder / name.file());
    }
  };
  h.restart([&] {
    prepare(restored);
    writeSave({"egg", "stale"}, {{"version", 1008}, {"name", "Stale"}, {"eggtype", "normal"}, {"status", "idle"}});
  });
  CHECK(h.house().getEggs().size() == 1);
  CHECK(savesOnDisk("egg").size() == 1);
  CHECK_FALSE(fs::exists(restored));

  h.restart([&] {
    prepare(arriving);
    for (auto& name : savesOnDisk())
      if (name.kind != "house") removeSave(name);  // some have arrived already, the others follow
  });
  CHECK(h.house().getEggInBasket(1)->name == "Cloud");
  CHECK_FALSE(fs::exists(arriving));
}

TEST_CASE("The longest record that is let in can grow and be saved; what an upload has left goes at the next start") {
  cloudPlayer h;
  h.user().more["odd"] = std::string(stage::longestForeign + 1, 'x');
  REQUIRE(h.upload() == 0);
  CHECK(h.download() == kErrorUnknown);
  h.user().more["odd"] = "";
  h.user().more["odd"] = std::string(stage::longestForeign - h.user().tree().dump().size() - 20, 'x');
  setLSItem("lastcloudsave", 0);
  REQUIRE(h.upload("savegame_002") == 0);
  REQUIRE(h.download("savegame_002") == 0);
  h.user().wyndholm.userName = "A name that needs some more room";
  CHECK(h.manager().saveAll());

  const auto archive = h.folders.documents() / "savegame_003.zip", copies = stage::files::where().temporary / "backup";
  fs::create_directory(copies);
  REQUIRE(packSaves(archive).empty());
  h.restart();
  h.connect();
  CHECK(h.user().wyndholm.userName.starts_with("A name"));
  CHECK_FALSE(fs::exists(archive));
  CHECK_FALSE(fs::exists(copies));
}

TEST_CASE("Half a booking never goes to the cloud") {
  cloudPlayer h;
  const auto bo = h.adopt("Bo", 1);
  const auto blocked = h.folders.documents() / (saveName{"house", h.house()._id}.file() + "tmp");
  readSave({"house", h.house()._id});
  fs::create_directories(blocked / "in the way");
  book([&] { bo->hearts = 5, h.house().coins = 5; });  // decided, but the house can't move to its place
  CHECK_FALSE(packSaves(h.folders.base / "x.zip").empty());
  h.cloud->state = kStatusSignedIn;
  CHECK(h.upload() == kErrorUnknown);
  CHECK_FALSE(APP->cloudsave->isConnected());  // the switch is on only where there is a copy
  CHECK(h.cloud->uploads == 0);
  fs::remove_all(blocked);
  REQUIRE(packSaves(h.folders.base / "x.zip").empty());
  CHECK(readSave({"house", h.house()._id}).record["coins"] == 5);
}

TEST_CASE("The cloud switch") {
  cloudPlayer h;
  bool on = false, answered = false;
  const auto toggle = [&](bool to) {
    answered = false;
    APP->cloudsave->toggleSettings(to, [&](bool now) { on = now, answered = true; });
    h.pass(5000);
    CHECK(answered);
    return on;
  };
  h.cloud->fails = kErrorUserCanceled;
  CHECK_FALSE(toggle(true));
  CHECK(getLSItem("disablesignin", false));

  h.cloud->archives["savegame_009"] = "";
  CHECK(toggle(true));
  CHECK(getLSItem("cloudsave", "") == "savegame_010");
  CHECK(h.cloud->archives.contains("savegame_010"));
  CHECK_FALSE(getLSItem("disablesignin", false));
  CHECK(APP->cloudsave->isConnected());
  setLSItem("lastcloudsave", 0);
  const fs::path work = stage::files::where().temporary;
  fs::remove_all(work);
  REQUIRE(stage::files::write(work, "in the way"));
  CHECK_FALSE(toggle(true));  // on promises a copy
  CHECK_FALSE(APP->cloudsave->isConnected());
  fs::remove(work);
  CHECK_FALSE(toggle(false));
  CHECK_FALSE(APP->cloudsave->isConnected());

  // A failed upload leaves nothing behind: the archive holds the player's address in plain text.
  setLSItem("lastcloudsave", 0);
  h.cloud->fails = kErrorNetworkFailure;
  h.cloud->state = kStatusSignedIn;
  CHECK(h.upload("savegame_010") == kErrorNetworkFailure);
  for (auto& name : qvDir::list(h.folders.documents())) CHECK_FALSE(name.ends_with(".zip"));
  h.upload("savegame_010");
  CHECK(h.cloud->uploads == 3);  // it does not hold back the next one
  tellLost({"egg", "gone"});
  h.upload("savegame_011");
  CHECK(h.cloud->uploads == 4);  // nor does any copy from before a loss

  CHECK(addonCloudsave::generateNewSaveName({}) == "savegame_001");
  CHECK(addonCloudsave::generateNewSaveName({{"savegame_009"}, {"savegame_999"}, {"mine"}}) == "savegame_1000");
}
