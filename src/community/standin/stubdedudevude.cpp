#include "community/standin/stubdedudevude.h"
#include <deque>
#include <regex>
#include "app/app.h"
#include "app/wyndholm.h"
#include "community/icons.h"
#include "community/standin/cloudfolder.h"
#include "data/modeluser.h"
#include "framework/fields.h"
#include "framework/inspector.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "stage/clock.h"
#include "stage/files.h"
#include "stage/life.h"

namespace {

using namespace stage;

constexpr double requestTime = 3000, cloudTime = 1000;

namespace cloud {
enum status { failed = -1, signedOut = 1, signedIn, waiting = 101, signingIn, signingOut, downloading, uploading };
}

std::string beforeAt(const std::string& address) { return address.substr(0, address.find('@')); }

class stubDedUdevude : public life, public dedUdevude {
 public:
  explicit stubDedUdevude(files::path cloudFolder);

  void init(alertFunction) override {}

  void wyndholmSetCallback(std::function<void(const json&)> f) override { whCallback = std::move(f); }
  int wyndholmSetClientVersion(int) override { return kResultSuccess; }
  int wyndholmSetUsingStagingServer(bool) override { return kResultSuccess; }
  int wyndholmSetUsingEmbeddedCredentials(bool) override { return kResultSuccess; }
  void wyndholmRegister(const json& r) override { answer(kWyndholmRequestRegister, inviterOf(r)); }
  void wyndholmConfigure(const json&) override;
  void wyndholmShare(const json&) override { answer(kWyndholmRequestShare); }
  void wyndholmVisit(const json& r) override { answer(kWyndholmRequestVisit, visit(r, true)); }
  void wyndholmFindUser(const json& r) override {
    answer(kWyndholmRequestFindUser, find(r), r.value("continueScan", 0) != 1);
  }
  void wyndholmGetTopLists() override { answer(kWyndholmRequestTopLists, canned["toplists"]); }
  void wyndholmGetTopUser(const json& r) override { answer(kWyndholmRequestTopUser, visit(r)); }
  void wyndholmGetTopEgg(const json& r) override { answer(kWyndholmRequestTopEgg, topEgg(r)); }
  void wyndholmGetRandomEgg(const json& r) override { answer(kWyndholmRequestRandomEgg, randomEgg(r)); }
  void wyndholmHeartEgg(const json&) override { answer(kWyndholmRequestHeartEgg); }
  void wyndholmInvite(const json& r) override { answer(kWyndholmRequestInvite, invite(r)); }
  void wyndholmUpdateGuestList(const json& r) override { answer(kWyndholmRequestUpdateGuestList, guests(r)); }
  void wyndholmTrickOrTreat(const json&) override { answer(kWyndholmRequestTrickOrTreat); }
  void wyndholmSendEvent(const json&) override { answer(kWyndholmRequestSendEvent); }
  void wyndholmQueryEvents(const json& r) override { answer(kWyndholmRequestQueryEvents, events(r)); }
  void wyndholmRemoveEvents(const json&) override { answer(kWyndholmRequestRemoveEvents); }
  void wyndholmCountEvents(const json&) override {
    answer(kWyndholmRequestCountEvents, {{"count", canned["events"].size()}});
  }
  void wyndholmUploadCode(const json&) override { answer(kWyndholmRequestUploadCode); }
  void wyndholmCheckEggLaunch(const json&) override { answer(kWyndholmRequestCheckEggLaunch, {{"SS", 1}}); }
  json wyndholmGetLastResultData() override;

  void cloudsaveSetPlatform(const std::string& platform) override {
    demand(platform, "Must provide a platform for the cloud saves!");
  }
  void cloudsaveSignIn() override;
  void cloudsaveSignOut() override;
  int cloudsaveGetStatus() override { return status; }
  std::optional<std::vector<cloudSave>> cloudsaveGetSaveList(bool disableSignIn) override;
  bool cloudsaveUploadData(const cloudTransfer& t) override;
  bool cloudsaveDownloadData(const cloudTransfer& t) override;

  void unlockAchievement(const std::string&) override {}
  double checkRemainingDiskSpace() override { return 42; }

 private:
  static void demand(const std::string& value, const char* complaint) {
    if (value.empty()) throw std::logic_error(complaint);
  }
  void answer(const std::string& request, const json& resultdata = nullptr, std::optional<bool> cancontinue = {});
  static json inviterOf(const json& r);
  json visit(const json& r, bool withSecondYard = false) const;
  json topEgg(const json& r) const;
  json randomEgg(const json& r) const;
  json house(const json& h) const;
  json find(const json& r) const;
  json invite(const json& r) const;
  json guests(const json& r) const;
  json events(const json& r) const;

  bool ready(bool disableSignIn);
  void busy(int with, int then, std::function<bool()> work = {});

  const json canned = readDataTree("data/offlinecommunity.json");
  std::function<void(const json&)> whCallback;
  json lastResultData;
  int status = cloud::signedOut;
  const cloudFolder folder;
  bool listed = false;
  std::shared_ptr<std::deque<json>> ordered = std::make_shared<std::deque<json>>();  // the next answers
};

/// Scripts order how the next requests end: `set substitute.next -2`. An order is a result code, of which 2 never ends,
/// or a record of changes to the usual result: `{"resultdata":{"UN":"Al"}}`. A list holds several.
stubDedUdevude::stubDedUdevude(files::path cloudFolder) : folder(std::move(cloudFolder)) {
  inspector::offer(
      "substitute",
      [next = ordered] {
        return json{{"next", *next}};
      },
      [next = ordered](const inspector::path&, const json& orders) {
        for (auto& one : orders.is_array() ? orders : json::array({orders}))
          next->push_back(one.is_object() ? one : json{{"resultcode", one}});
      });
}

json result(const std::string& request, int code) {
  return {{"name", kWyndholmEvent}, {"request", request}, {"resultcode", code}};
}

void stubDedUdevude::wyndholmConfigure(const json&) {
  Log::debug("stubDedUdevude: {}", kWyndholmRequestConfigure);
  after(2000, [this] {
    json refused = result(kWyndholmRequestConfigure, kResultUnavailableMaintenance);
    refused["resultavail"] = false;
    if (whCallback) whCallback(refused);
  });
}

void stubDedUdevude::answer(const std::string& request, const json& resultdata, std::optional<bool> cancontinue) {
  Log::debug("stubDedUdevude: {}", request);
  lastResultData = result(request, kResultInProgress);
  json done = result(request, kResultSuccess);
  if (!resultdata.is_null()) done["resultdata"] = resultdata;
  if (cancontinue) done["cancontinue"] = *cancontinue ? 1 : 0;
  json order = json::object();
  if (!ordered->empty()) {
    order = ordered->front();
    ordered->pop_front();
  }
  after(requestTime, [this, done, order]() mutable {
    if (done["request"] == kWyndholmRequestShare) {
      const auto user = APP ? APP->session.user : nullptr;
      done["resultdata"] = {{"H", (user ? user->wyndholm.hearts : 0) + 1},
                            {"TT", (user ? user->wyndholm.trickOrTreated : 0) + 1}};
    }
    done.merge_patch(order);
    if (done["resultcode"] != kResultSuccess && done["resultcode"] != kResultIncompatibleVersion)
      done.erase("resultdata");
    lastResultData = done;
  });
}

json stubDedUdevude::wyndholmGetLastResultData() {
  Log::debug("stubDedUdevude: last result");
  json record = lastResultData;
  if (!record.is_null() && record["resultcode"] != kResultInProgress) lastResultData = nullptr;
  return record;
}

json stubDedUdevude::inviterOf(const json& r) {
  const auto invited = r.value("UN", "").find("inv", 1);
  if (invited == std::string::npos || invited < 3) return nullptr;
  return {{"INVITEE", "SomeInviter"}, {"EXPIRY", stage::clock::wall()}};
}

json stubDedUdevude::house(const json& h) const {
  json yards = json::array(), eggs = json::array();
  for (auto& creature : h["yards"]) {
    json slots = json::array();
    for (int slot = 1; slot <= 6; ++slot) {
      slots.push_back({{"slot", slot}, {"type", 0}, {"perst", 0}, {"x", 0}, {"y", 0}});
      if (slot == 5) slots.back().update(creature);
    }
    yards.push_back(slots);
  }
  for (int slot = 1; slot <= 6; ++slot) {
    json egg = json::object();
    if (const auto e = h["eggs"].find(std::to_string(slot)); e != h["eggs"].end()) {
      egg = canned["baskets"][std::to_string(slot)];
      egg.update(*e);
      egg["slot"] = slot;
      egg["typeicon"] = egg["eggtype"];
    }
    eggs.push_back(egg);
  }
  return {{"_id", h["_id"]},
          {"housetype", h["housetype"]},
          {"goldenBaskets", json::array()},
          {"backyard", yards},
          {"eggs", eggs}};
}

json stubDedUdevude::visit(const json& r, bool withSecondYard) const {
  json houses = json::array();
  for (json h : canned["houses"]) {
    if (withSecondYard && houses.empty()) h["yards"].push_back(canned["secondYard"]);
    houses.push_back(house(h));
  }
  json v = canned["visit"];
  v["UN"] = r.value("UN", "");
  v["sharedData"] = {{"houses", houses}};
  return v;
}

json stubDedUdevude::topEgg(const json& r) const {
  json v = visit(r);
  v["AI"] = 501;
  v["EID"] = v["B2EID"];
  return v;
}

json stubDedUdevude::randomEgg(const json& r) const {
  json v = visit({{"UN", "RandomUser_" + textOf(r.value("RID", json(0)))}});
  v["AI"] = 552;
  v["RID"] = r.value("RID", json(0));
  auto& houses = v["sharedData"]["houses"];
  auto& first = houses[0]["eggs"][5];
  first["eggtype"] = first["typeicon"] = canned["randomEgg"]["eggtype"];
  for (auto& worn : canned["randomEgg"]["visuals"]) houses[2]["eggs"][5]["visuals"].push_back(worn);
  return v;
}

json stubDedUdevude::find(const json& r) const {
  const bool more = r.value("continueScan", 0) == 1;
  if (!more && !r.contains("E") && !r.contains("UN")) return json::array();
  json rows = canned["found"][more ? "more" : r.contains("E") ? "byMail" : "byName"];
  for (auto& row : rows) {
    row["UN"] = fill(row["UN"].get<std::string>(), {r.value("UN", "")});
    row["D"] = stage::clock::wall() - 14400;
  }
  return rows;
}

/// An address may say how it is to be answered: "bo@home.org.reg.2" belongs to two players, "bo@home.org.exp.3600" was
/// invited an hour ago.
json stubDedUdevude::invite(const json& r) const {
  static const std::regex marked(R"((.*@.*)\.(reg|exp)\.(\d{1,15}))");
  json rows = json::array();
  for (auto& entry : r["INVITED"]) {
    const std::string address = entry.get<std::string>();
    std::smatch m;
    if (!std::regex_match(address, m, marked)) {
      rows.push_back({{"E", address}, {"D", r["D"]}, {"UN", r["UN"]}, {"AI", 0}});
      continue;
    }
    const double n = std::stod(m[3]);
    json row{{"E", m[1].str()}, {"D", 0}, {"UN", json::array()}, {"AI", json::array()}};
    if (m[2] == "exp")
      row = {{"E", m[1].str()}, {"D", r["D"].get<double>() - n}, {"UN", "AnotherUser"}, {"AI", 0}};
    else
      for (int i = 1; i <= std::min(n, 100.); ++i) {
        row["UN"].push_back(beforeAt(address) + std::to_string(i));
        row["AI"].push_back(i);
      }
    rows.push_back(row);
  }
  return rows;
}

json stubDedUdevude::guests(const json& r) const {
  json rows = json::array();
  const auto avatars = static_cast<int>(getAvatarIconDefs().size());
  for (auto& entry : r["INVITED"]) {
    const std::string address = entry.get<std::string>();
    json row{{"E", address}, {"UN", json::array({r["UN"]})}, {"AI", json::array({0})}, {"D", stage::clock::wall()}};
    if (stage::random().chance(.1)) {
      row["UN"] = json::array({beforeAt(address)});
      row["AI"] = json::array({stage::random().whole(1, avatars)});
      row["D"] = 0;
      if (stage::random().chance(.1)) {
        row["UN"].push_back(beforeAt(address) + "x");
        row["AI"].push_back(stage::random().whole(1, avatars));
      }
    }
    rows.push_back(row);
  }
  return rows;
}

json stubDedUdevude::events(const json& r) const {
  json rows = canned["events"];
  for (auto& row : rows) {
    row["RU"] = r["RU"];
    row["EID"] = r.value("EID", json());
    row["TS"] = stage::clock::wall() - stage::random().whole(1, 86400);
  }
  return rows;
}

void stubDedUdevude::busy(int with, int then, std::function<bool()> work) {
  status = with;
  after(cloudTime, [=, this] { status = !work || work() ? then : cloud::failed; });
}

void stubDedUdevude::cloudsaveSignIn() {
  if (status == cloud::signedOut || status == cloud::failed) busy(cloud::signingIn, cloud::signedIn);
}

void stubDedUdevude::cloudsaveSignOut() {
  if (status == cloud::signedIn || status == cloud::failed) busy(cloud::signingOut, cloud::signedOut);
}

bool stubDedUdevude::ready(bool disableSignIn) {
  if (!disableSignIn) cloudsaveSignIn();
  return status == cloud::signedIn;
}

std::optional<std::vector<cloudSave>> stubDedUdevude::cloudsaveGetSaveList(bool disableSignIn) {
  if (!ready(disableSignIn)) return {};
  if (listed) return folder.list();
  busy(cloud::waiting, cloud::signedIn, [this] { return listed = true; });
  return {};
}

bool stubDedUdevude::cloudsaveUploadData(const cloudTransfer& t) {
  demand(t.filename, "Caller must provide args.filename");
  demand(t.savedesc, "Caller must provide args.savedesc");
  demand(t.savename, "Caller must provide args.savename");
  if (!ready(t.disableSignIn)) return false;
  busy(cloud::uploading, cloud::signedIn, [this, t] { return folder.keep(t); });
  return true;
}

bool stubDedUdevude::cloudsaveDownloadData(const cloudTransfer& t) {
  demand(t.filename, "Caller must provide args.filename");
  demand(t.savename, "Caller must provide args.savename");
  if (!ready(t.disableSignIn)) return false;
  busy(cloud::downloading, cloud::signedIn, [this, t] { return folder.giveBack(t); });
  return true;
}

}  // namespace

std::filesystem::path usualCloud() { return files::where().documents.string() + "-cloud"; }

std::shared_ptr<dedUdevude> makeStubDedUdevude(const std::filesystem::path& cloud) {
  return makeFrom<stubDedUdevude>(cloud.empty() ? usualCloud() : cloud);
}
