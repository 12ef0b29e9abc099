#include "app/social.h"
#include <fmt/format.h>
#include "app/app.h"
#include "app/events.h"
#include "app/library.h"
#include "app/secrets.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "data/eggmanager.h"
#include "data/modeluser.h"
#include "data/snapshot.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "framework/lvutil.h"
#include "stage/clock.h"
#include "ui/popups.h"

namespace {

constexpr double pollTime = 1000, refusalTime = 2000;

/// The library's operation for a request, and what that can't do without.
struct requestRule {
  std::function<void(dedUdevude&, const json&)> send;
  std::vector<std::string> all = {};  // keys
  std::vector<std::string> any = {};  // one of these
};
const std::map<std::string, requestRule> requests{
    {kWyndholmRequestRegister, {&dedUdevude::wyndholmRegister, {"E", "UN", "AI", "ME", "P"}}},
    {kWyndholmRequestConfigure, {&dedUdevude::wyndholmConfigure, {"UN"}, {"P", "E", "AI"}}},
    {kWyndholmRequestShare, {&dedUdevude::wyndholmShare, {"UN"}}},
    {kWyndholmRequestVisit, {&dedUdevude::wyndholmVisit, {"UN"}}},
    {kWyndholmRequestFindUser, {&dedUdevude::wyndholmFindUser, {}, {"UN", "E", "continueScan"}}},
    {kWyndholmRequestTopLists, {[](dedUdevude& l, auto&) { l.wyndholmGetTopLists(); }}},
    {kWyndholmRequestTopUser, {&dedUdevude::wyndholmGetTopUser, {"UN"}}},
    {kWyndholmRequestTopEgg, {&dedUdevude::wyndholmGetTopEgg, {"UN", "EID"}}},
    {kWyndholmRequestRandomEgg, {&dedUdevude::wyndholmGetRandomEgg, {"RID"}}},
    {kWyndholmRequestHeartEgg, {&dedUdevude::wyndholmHeartEgg, {"UN", "B"}}},
    {kWyndholmRequestInvite, {&dedUdevude::wyndholmInvite, {"UN", "INVITED", "EXPIRY", "D"}}},
    {kWyndholmRequestUpdateGuestList, {&dedUdevude::wyndholmUpdateGuestList, {"UN", "INVITED"}}},
    {kWyndholmRequestTrickOrTreat, {&dedUdevude::wyndholmTrickOrTreat, {"UN"}}},
    {kWyndholmRequestSendEvent, {&dedUdevude::wyndholmSendEvent, {"EID", "RU", "SU"}}},
    {kWyndholmRequestQueryEvents, {&dedUdevude::wyndholmQueryEvents, {"RU"}}},
    {kWyndholmRequestRemoveEvents, {&dedUdevude::wyndholmRemoveEvents}},
    {kWyndholmRequestCountEvents, {&dedUdevude::wyndholmCountEvents, {"RU"}}},
    {kWyndholmRequestUploadCode, {&dedUdevude::wyndholmUploadCode, {"CIC", "coins", "charms"}}},
    {kWyndholmRequestCheckEggLaunch, {&dedUdevude::wyndholmCheckEggLaunch}},
};

bool has(const json& args, const std::string& key) {
  return args.is_object() && args.contains(key) && !args[key].is_null();
}

bool hasAll(const json& args, const std::vector<std::string>& keys) {
  return std::ranges::all_of(keys, [&](auto& key) { return has(args, key); });
}

bool complete(const std::string& request, const json& args) {
  const auto rule = requests.find(request);
  if (rule == requests.end() || !hasAll(args, rule->second.all)) return false;
  const auto& any = rule->second.any;
  if (!any.empty() && std::ranges::none_of(any, [&](auto& key) { return has(args, key); })) return false;
  if (request == kWyndholmRequestRemoveEvents)
    return args.is_array() && !args.empty() && std::all_of(args.begin(), args.end(), [](auto& row) {
             return hasAll(row, {"RU", "TS", "SU", "EID", "EP1", "EP2"});
           });
  if (request == kWyndholmRequestInvite || request == kWyndholmRequestUpdateGuestList)
    return args["UN"] != "" && args["INVITED"].is_array();
  if (request == kWyndholmRequestSendEvent && args["EID"] == kEventIdValentinesGift)
    return has(args, "EP1") && has(args, "EP2");
  return true;
}

json answer(const std::string& request, int code) {
  return {{"name", kWyndholmEvent}, {"request", request}, {"resultcode", code}};
}

/// Logs each value with the path that leads to it.
void printTable(const json& table, const std::string& path = "anonymous") {
  for (auto& [key, value] : table.items()) {
    if (key == "__index") continue;
    const bool word = std::isalpha(static_cast<unsigned char>(key[0])) != 0;
    const std::string at = word ? path + "." + key : fmt::format("{}[\"{}\"]", path, key);
    if (value.is_structured())
      printTable(value, at);
    else
      Log::debug("{} = {}", at, value);
  }
}

/// Requests whose success brings another player's houses.
bool bringsHouses(const std::string& request) {
  return request == kWyndholmRequestVisit || request == kWyndholmRequestTopUser || request == kWyndholmRequestTopEgg ||
         request == kWyndholmRequestRandomEgg;
}

std::string valentineKey(const std::string& houseType, const std::string& user) {
  return std::string(kEventIdValentinesGift) + "#" + houseType + "#" + user;
}

communityProfile* profile() { return APP && APP->session.user ? &APP->session.user->wyndholm : nullptr; }

}  // namespace

void addonSocial::bind(const std::shared_ptr<dedUdevude>& l) {
  library = l;
  socialSetCallback([this](const json& record) { handleWyndholmResult(record); });
  socialActionSetClientVersion();
}

void addonSocial::socialSetCallback(std::function<void(const json&)> callback) {
  if (library) library->wyndholmSetCallback(std::move(callback));
}

int addonSocial::socialActionSetClientVersion() {
  return library ? library->wyndholmSetClientVersion(kWyndholmClientVersion) : kResultInvalidInitialization;
}

bool addonSocial::pending::awaits(const json& record) const {
  const auto name = record.value("request", "");
  return !request.empty() && (name == request || name == kWyndholmRequestUnknown);
}

int addonSocial::refusal(const std::string& request, const json& args) const {
  const bool showsHouses = request == kWyndholmRequestRegister || request == kWyndholmRequestShare;
  if (!library || (showsHouses && !profile())) return kResultInvalidInitialization;
  if (socialActionIsPending()) return kResultFloodProtection;
  if (!complete(request, args)) return kResultInvalidParameter;
  if (request == kWyndholmRequestShare && (!profile() || profile()->serverVersion != kWyndholmClientVersion)) {
    Log::debug("sending shared data: server version mismatch!");
    return kResultInvalidParameter;
  }
  return kResultSuccess;
}

json addonSocial::prepared(const std::string& request, json args) const {
  if (request == kWyndholmRequestSendEvent) args["TS"] = stage::clock::wall();
  if (request != kWyndholmRequestRegister && request != kWyndholmRequestShare) return args;
  json table = json::object();
  for (const char* key : {"E", "UN", "AI", "ME", "P"})
    if (has(args, key)) table[key] = args[key];
  table["sharedData"]["user"] = {{"_id", APP->session.user->_id}, {"houses", ownSnapshots()}};
  return table;
}

void addonSocial::socialAction(const std::string& request, json args, const communityListener& listener) {
  if (request == kWyndholmRequestRegister && !has(args, "P")) args["P"] = secrets().registrationPassword;
  if (const int code = refusal(request, args)) {
    note(fmt::format("{} refused {}", request, code));
    if (listener) after(refusalTime, [=, this] { executeWyndholmListener(answer(request, code), listener); });
    return;
  }
  const json table = prepared(request, std::move(args));
  waiting = {.request = request, .listener = listener};
  note(request + " " + serialize(table, {.ignore = {"P"}, .skip = {"sharedData"}}));
  requests.at(request).send(*library, table);
  socialActionSetupNextPoll();
}

void addonSocial::socialActionSetupNextPoll() {
  nextPoll.cancel();
  nextPoll = after(pollTime, [this] { poll(); });
}

void addonSocial::poll() {
  if (waiting.request.empty()) return;
  if (waiting.polls++ > B.WYNDHOLM_TIMEOUT)
    return handleWyndholmResult(answer(waiting.request, kResultUnavailableMaintenance));
  const json record = socialActionGetLastResultData();
  if (record.is_null() && !waiting.strangers) return executeWyndholmListener(record);
  // The library may still tell about a request for which nobody waits: ours is on its way.
  if (record.is_null() || !waiting.awaits(record))
    waiting.strangers = true;
  else if (record.value("resultcode", 0) != kResultInProgress)
    return receiveWyndholmResultData(record);
  socialActionSetupNextPoll();
}

json addonSocial::socialActionGetLastResultData() const {
  const json record = library ? library->wyndholmGetLastResultData() : json();
  if (!library)
    Log::debug("getLastResultData() failed because there was no native library");
  else if (record.is_null())
    Log::debug("getLastResultData() has no data available");
  else
    Log::debug("getLastResultData() has data for request: {} with result: {}", record.value("request", ""),
               record.value("resultcode", 0));
  return record;
}

void addonSocial::handleWyndholmResult(const json& record) {
  Log::debug("handleWyndholmResult called for event.request: {}", record.value("request", ""));
  const int code = record.value("resultcode", 0);
  if (code > kResultSuccess) return;  // still on its way
  if (auto* p = profile(); p && code == kResultUnavailableMaintenance) {
    // The community's lists are to be fetched anew when the player next looks at them.
    const double now = wallTime();
    if (now - p->lastRefresh < B.wyndholmRefreshDelay) p->lastRefresh = now - (B.wyndholmRefreshDelay + 1);
  }
  receiveWyndholmResultData(record);
}

void addonSocial::receiveWyndholmResultData(const json& record) {
  Log::debug("receiveWyndholmResultData called for event.request: {}", record.value("request", ""));
  if (auto* p = profile())
    p->serverVersion = std::max(p->serverVersion, numberIn(record.value("resultdata", json()), "CV", 0));
  if (waiting.awaits(record)) return executeWyndholmListener(record);
  if (!parked.awaits(record)) return;
  Log::debug("cbWyndholmListenerQueuedEvent");
  arrived = record;
}

/// Without a listener of its own the record ends the waiting request.
void addonSocial::executeWyndholmListener(json record, communityListener listener) {
  Log::debug("executeWyndholmListener");
  if (!listener) {
    nextPoll.cancel();
    listener = std::exchange(waiting, {}).listener;
  }
  if (!listener) return;
  if (record.is_null()) {
    Log::debug("Wyndholm result: no event received from plugin");
    record = answer(kWyndholmRequestUnknown, kResultInvalidInitialization);
  }
  const std::string request = record.value("request", "");
  const json data = record.value("resultdata", json());
  if (record["resultcode"] == kResultSuccess && bringsHouses(request) && !APP->manager->enterVisitMode(data))
    record["resultcode"] = kResultProfileDataError;
  note(fmt::format("{} answered {}", request, record.value("resultcode", 0)));
  if (Log::passes(logLevel::debug)) printTable(record);
  listener(record);
}

void addonSocial::park() {
  if (!socialActionIsPending()) return;
  note(waiting.request + " parked");
  parked = std::exchange(waiting, {});
  arrived = nullptr;
}

bool addonSocial::unpark() {
  if (parked.request.empty()) return false;
  waiting = std::exchange(parked, {});
  if (!arrived.is_null())
    executeWyndholmListener(std::exchange(arrived, nullptr));
  else if (!nextPoll.running())
    socialActionSetupNextPoll();
  return true;
}

void addonSocial::socialActionSendValentine(const std::string& receiver, const std::string& houseType,
                                            const std::string& itemId, const communityListener& listener) {
  const std::string sender = profile() ? profile()->userName : "";
  socialActionSendEvent({{"RU", valentineKey(houseType, receiver)},
                         {"SU", sender},
                         {"EID", kEventIdValentinesGift},
                         {"EP1", houseType},
                         {"EP2", itemId}},
                        listener);
}

void addonSocial::socialActionGetValentinesGiftList(const std::string& userName, const std::string& houseType,
                                                    const communityListener& listener) {
  socialActionQueryEvents(
      {{"RU", valentineKey(houseType, userName)}, {"EID", kEventIdValentinesGift}, {"EP1", houseType}}, listener);
}

void addonSocial::socialActionGetValentinesCount(const std::string& userName, const std::string& houseType,
                                                 const communityListener& listener) {
  socialActionCountEvents(
      {{"RU", valentineKey(houseType, userName)}, {"EID", kEventIdValentinesGift}, {"EP1", houseType}}, listener);
}

int addonSocial::socialActionSetUsingStagingServer(bool on) {
  if (!library) return kResultInvalidInitialization;
  if (auto* p = profile(); p && !on) {
    p->serverVersion = 0;
    p->lastRefresh = 0;
  }
  return library->wyndholmSetUsingStagingServer(on);
}

int addonSocial::socialActionSetUsingEmbeddedCredentials(bool on) {
  return library ? library->wyndholmSetUsingEmbeddedCredentials(on) : kResultInvalidInitialization;
}

void addonSocial::openWyndholmResultDialog(int code, std::function<void()> then) {
  after(50, [=] {
    const std::string key = "wyndholm" + wyndholmResultTextKey(code) + "Dialog";
    openPopup(popups::Ok, {.title = L(key + "Title"), .body = L(key + "Body"), .ok = then});
  });
}

void addonSocial::note(std::string line) {
  if (noted.size() == 1000) noted.clear();  // nobody asks
  noted.push_back(std::move(line));
}

std::vector<std::string> addonSocial::takeNoted() { return std::exchange(noted, {}); }

void addonSocial::onDestroy() {
  waiting = parked = {};
  socialSetCallback({});
}
