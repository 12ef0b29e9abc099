#include "app/social.h"
#include "../data/toldlibrary.h"
#include "../game/running.h"
#include "../player/hand.h"
#include "app/events.h"
#include "app/secrets.h"
#include "app/tuning.h"
#include "community/standin/stubdedudevude.h"
#include "community/station/signup.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/snapshot.h"
#include "ui/addondialog.h"

namespace {

using json = nlohmann::json;
using codes = std::vector<int>;

struct community : running {
  std::shared_ptr<toldLibrary> library = std::make_shared<toldLibrary>();
  addonSocial& social() { return *APP->social; }

  /// Collects the codes that its request is answered with.
  std::shared_ptr<codes> ask(const std::string& request, json args = json::object()) {
    auto got = std::make_shared<codes>();
    social().socialAction(request, std::move(args), [got](const json& r) { got->push_back(r["resultcode"]); });
    return got;
  }
  void tellMyself() { social().bind(library); }
};

}  // namespace

TEST_CASE_FIXTURE(community, "one request waits, and each is answered once") {
  tellMyself();
  const auto lists = ask(kWyndholmRequestTopLists), heart = ask(kWyndholmRequestHeartEgg, {{"UN", "Bo"}, {"B", 2}});
  pass(2500);
  CHECK(*heart == codes{kResultFloodProtection});
  CHECK(lists->empty());
  CHECK(social().socialActionIsPending());
  library->last = toldLibrary::answer(kWyndholmRequestTopLists, kResultSuccess, {{"CV", 16}});
  pass(3000);
  CHECK(*lists == codes{kResultSuccess});
  CHECK(user().wyndholm.serverVersion == 16);
  for (json older : {json(14), json("many")})
    library->push(toldLibrary::answer(kWyndholmRequestTopLists, kResultSuccess, {{"CV", older}}));
  pass(3000);
  CHECK(*lists == codes{kResultSuccess});
  CHECK(user().wyndholm.serverVersion == 16);
}

TEST_CASE_FIXTURE(community, "a request that is parked by a suspension is answered after it") {
  tellMyself();
  const auto lists = ask(kWyndholmRequestTopLists);
  stage::suspend();
  CHECK_FALSE(social().socialActionIsPending());
  SUBCASE("with what came meanwhile") {
    library->push(toldLibrary::answer(kWyndholmRequestTopLists, kResultSuccess));
    library->push(toldLibrary::answer(kWyndholmRequestVisit, kResultUnavailableUnreachable));
    CHECK(lists->empty());
    stage::resume();
    CHECK(*lists == codes{kResultSuccess});
  }
  SUBCASE("or as soon as it comes") {
    stage::resume();
    CHECK(lists->empty());
    CHECK(social().socialActionIsPending());
    library->last = toldLibrary::answer(kWyndholmRequestTopLists, kResultUnavailableUnreachable);
  }
  pass(3000);
  CHECK(lists->size() == 1);
}

TEST_CASE_FIXTURE(community, "the result of another request is not taken for one's own") {
  const std::string gift = "fdapple";
  social().socialActionSendValentine("Bo", "standard", gift);  // nobody listens
  pass(2500);
  const auto lists = ask(kWyndholmRequestTopLists);  // the gift's answer comes first
  pass(2500);
  CHECK(lists->empty());
  pass(2000);
  CHECK(*lists == codes{kResultSuccess});
}

TEST_CASE_FIXTURE(community, "requests that come to nothing") {
  tellMyself();
  user().wyndholm.lastRefresh = stage::clock::wallExact();
  const auto never = ask(kWyndholmRequestTopLists);
  pass((B.WYNDHOLM_TIMEOUT + 3) * 1000);
  CHECK(*never == codes{kResultUnavailableMaintenance});
  CHECK(stage::clock::wallExact() - user().wyndholm.lastRefresh > B.wyndholmRefreshDelay);

  const auto visit = ask(kWyndholmRequestVisit, {{"UN", "Bo"}});
  library->last = toldLibrary::answer(kWyndholmRequestVisit, kResultSuccess, {{"UN", "Bo"}});
  pass(2000);
  CHECK(*visit == codes{kResultProfileDataError});
  CHECK_FALSE(APP->session.visiting);

  const auto lost = ask(kWyndholmRequestTopLists);
  library->last = nullptr;
  pass(2000);
  CHECK(*lost == codes{kResultInvalidInitialization});

  library->sent = "nothing";
  const json row{{"RU", "VG#standard#Bo"}, {"TS", 1}, {"SU", "Al"}, {"EID", "VG"}, {"EP1", "standard"}};
  const std::pair<const char*, json> incomplete[] = {
      {kWyndholmRequestVisit, {{"UN", nullptr}}},
      {kWyndholmRequestFindUser, json::object()},
      {kWyndholmRequestConfigure, {{"UN", "Bo"}}},
      {kWyndholmRequestInvite, {{"UN", ""}, {"INVITED", json::array()}, {"EXPIRY", 9}, {"D", 1}}},
      {kWyndholmRequestSendEvent, row},
      {kWyndholmRequestRemoveEvents, json::array()},
      {kWyndholmRequestRemoveEvents, json::array({row})},
      {"nonsense", json::object()},
  };
  for (auto& [request, args] : incomplete) {
    CAPTURE(request);
    const auto refused = ask(request, args);
    pass(2100);
    CHECK(*refused == codes{kResultInvalidParameter});
  }
  CHECK(library->sent == "nothing");
}

TEST_CASE_FIXTURE(community, "each request has its own operation of the library") {
  tellMyself();
  user().wyndholm.serverVersion = kWyndholmClientVersion;
  const json keys{{"UN", "Bo"},
                  {"E", "bo@home.org"},
                  {"AI", 1},
                  {"ME", true},
                  {"INVITED", json::array()},
                  {"EXPIRY", 9},
                  {"D", 1},
                  {"RID", 1},
                  {"B", 1},
                  {"EID", "VG"},
                  {"EP1", "haunted"},
                  {"EP2", "fdapple"},
                  {"TS", 1},
                  {"RU", "Bo"},
                  {"SU", "Al"},
                  {"CIC", "ABC"},
                  {"coins", 1},
                  {"charms", 1}};
  for (const char* request :
       {kWyndholmRequestRegister, kWyndholmRequestConfigure, kWyndholmRequestShare, kWyndholmRequestVisit,
        kWyndholmRequestFindUser, kWyndholmRequestTopLists, kWyndholmRequestTopUser, kWyndholmRequestTopEgg,
        kWyndholmRequestRandomEgg, kWyndholmRequestHeartEgg, kWyndholmRequestInvite, kWyndholmRequestUpdateGuestList,
        kWyndholmRequestTrickOrTreat, kWyndholmRequestSendEvent, kWyndholmRequestQueryEvents,
        kWyndholmRequestRemoveEvents, kWyndholmRequestCountEvents, kWyndholmRequestUploadCode,
        kWyndholmRequestCheckEggLaunch}) {
    social().socialAction(request, request == kWyndholmRequestRemoveEvents ? json::array({keys}) : keys);
    CHECK(library->last["request"] == request);
  }
}

TEST_CASE_FIXTURE(community, "sharing the houses") {
  tellMyself();
  auto& me = user().wyndholm;
  me.userName = "Al";
  me.hearts = 10;
  me.shareRequired = true;
  const auto house = APP->manager->getHouseByType("standard");
  const auto egg = [&](int basket, int hearts) {
    auto e = APP->manager->createEgg({.name = "Bo", .house = house, .basketid = basket});
    e->hearts = hearts;
    return e;
  };
  const auto loved = egg(1, 3), silent = egg(2, 5);
  std::vector<int> changes;
  APP->hear<evtEggHearted>([&](auto& e) { changes.push_back(e.numHearts); });

  APP->sendSharedData();  // the community speaks another version
  pass(2100);
  CHECK(library->sent.is_null());
  me.serverVersion = kWyndholmClientVersion;
  APP->sendSharedData();
  APP->sendSharedData();
  pass(500);
  CHECK(library->sent["sharedData"]["user"] == json{{"_id", user()._id}, {"houses", ownSnapshots()}});
  library->last = toldLibrary::answer(kWyndholmRequestShare, kResultSuccess,
                                      {{"H", 12},
                                       {"TT", 4},
                                       {"B1EID", loved->_id},
                                       {"B1H", 9},
                                       {"B2EID", silent->_id},
                                       {"B3EID", "nobody"},
                                       {"B3H", 8}});
  pass(2000);
  CHECK(changes == std::vector{2});
  CHECK(me.hearts == 12);
  CHECK(me.trickOrTreated == 4);
  CHECK_FALSE(me.shareRequired);
  CHECK(loved->hearts == 9);
  CHECK(silent->hearts == 5);  // nothing was said about its hearts
}

TEST_CASE_FIXTURE(community, "the registration password is sent, and told to nobody") {
  tellMyself();
  Log::debugLevel = logLevel::debug;
  std::string said;
  APP->hear<lvLogEvent>([&](auto& e) { said += e.message; });
  ask(kWyndholmRequestRegister, {{"E", "al@home.org"}, {"UN", "Al"}, {"AI", 1}, {"ME", false}});
  library->last = toldLibrary::answer(kWyndholmRequestRegister, kResultSuccess);
  pass(2000);
  Log::debugLevel = logLevel::error;
  CHECK(library->sent["P"] == secrets().registrationPassword);
  CHECK(library->sent["P"].get<std::string>().size() == 8);
  for (auto& line : social().takeNoted()) said += line;
  CHECK(said.find("al@home.org") != std::string::npos);
  CHECK(said.find(secrets().registrationPassword) == std::string::npos);
}

TEST_CASE_FIXTURE(community, "who wants no news by e-mail stays without, also after a look at the portraits") {
  tellMyself();
  APP->session.profileReg = {"al@home.org", "Alf"};
  registerUser({}, {});
  pass(500);
  for (auto place : {stage::point{131, 356}, {480, 512}}) hand::tap(place);
  pass(1000);
  REQUIRE(APP->dialogs->dialogs().empty());
  registerUser({}, {});
  pass(500);
  APP->dialogs->dialogs().back()->close("ok");
  pass(600);
  CHECK(library->sent["ME"] == 0);
  CHECK_FALSE(APP->session.profileReg->news);  // should the name be taken
}

TEST_CASE_FIXTURE(community, "a reply whose data is no record tells nothing") {
  tellMyself();
  for (auto& [data, known] : {std::pair<json, int>{"soon", 0}, {json{{"SS", 1}}, 1}}) {
    APP->setupCheckEggLaunch();
    library->last = toldLibrary::answer(kWyndholmRequestCheckEggLaunch, kResultSuccess, data);
    pass(1100);
    CHECK(getLSItem("eggLaunchFlag", 0) == known);
  }
}

TEST_CASE_FIXTURE(community, "the offline community") {
  const auto answer = [this](const std::string& request, const json& args) {
    json got;
    social().socialAction(request, args, [&](const json& r) { got = r; });
    pass(4100);
    REQUIRE(got["resultcode"] == 0);
    return got.value("resultdata", json());
  };
  const auto invited = [&](const std::string& name) {
    return !answer(kWyndholmRequestRegister, {{"E", "a@b.c"}, {"UN", name}, {"AI", 1}, {"ME", false}}).is_null();
  };
  CHECK(invited("abcinv"));
  CHECK_FALSE(invited("abinv"));
  CHECK_FALSE(invited("invite"));

  const json sent{{"UN", "Al"},
                  {"INVITED", {"bo@home.org.reg.2", "cy@home.org.exp.2592000", "di@home.org"}},
                  {"EXPIRY", 9},
                  {"D", 5000}};
  CHECK(answer(kWyndholmRequestInvite, sent) ==
        json{{{"E", "bo@home.org"}, {"D", 0}, {"UN", {"bo1", "bo2"}}, {"AI", {1, 2}}},
             {{"E", "cy@home.org"}, {"D", 5000 - 2592000}, {"UN", "AnotherUser"}, {"AI", 0}},
             {{"E", "di@home.org"}, {"D", 5000}, {"UN", "Al"}, {"AI", 0}}});
  CHECK(answer(kWyndholmRequestFindUser, {{"UN", "Bo"}})[4]["UN"] == "Bo, Esq.");
  CHECK(answer(kWyndholmRequestCountEvents, {{"RU", "x"}})["count"] ==
        answer(kWyndholmRequestQueryEvents, {{"RU", "x"}}).size());

  answer(kWyndholmRequestVisit, {{"UN", "Bo"}});
  REQUIRE(APP->session.visiting);
  CHECK(APP->manager->visit->UN == "Bo");
  CHECK(APP->manager->eggs().size() == 6);
  CHECK(APP->manager->getHouseByType("standard")->getNumYards() == 2);
  CHECK(APP->manager->getHouseByType("haunted")->getEggInBasket(6)->eggtype == "monster");
}
