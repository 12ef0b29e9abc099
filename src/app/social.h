// The road to the online community: `APP->social`. A request goes to the native library, is polled until it is done,
// and its outcome reaches the listener exactly once. One request waits at a time; others are refused meanwhile.
//   APP->social->socialActionVisit({{"UN", name}}, [](const json& result) { … });
// Its operations stand in community/social.cpp.
#pragma once
#include <functional>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>
#include "app/session.h"
#include "app/wyndholm.h"
#include "stage/life.h"

class dedUdevude;

class addonSocial : public stage::life {
 public:
  using json = nlohmann::json;

  /// Every answer takes this road, whoever made it: the library tells its news through it, too.
  void bind(const std::shared_ptr<dedUdevude>& library);

  /// The road of all requests, each of which has its operation below. The listener gets the result record, also when
  /// the request is refused; without one nothing waits, and the outcome is dropped.
  void socialAction(const std::string& request, json args, const communityListener& listener = {});
  bool socialActionIsPending() const { return waiting.listener != nullptr; }

  using answered = const communityListener&;
  void socialActionRegister(json a, answered l = {}) { socialAction(kWyndholmRequestRegister, a, l); }
  /// Nothing in the game calls it.
  void socialActionConfigure(json a, answered l = {}) { socialAction(kWyndholmRequestConfigure, a, l); }
  void socialActionShare(json a, answered l = {}) { socialAction(kWyndholmRequestShare, a, l); }
  void socialActionVisit(json a, answered l = {}) { socialAction(kWyndholmRequestVisit, a, l); }
  void socialActionFindUser(json a, answered l = {}) { socialAction(kWyndholmRequestFindUser, a, l); }
  void socialActionGetTopLists(answered l = {}) { socialAction(kWyndholmRequestTopLists, json::object(), l); }
  void socialActionGetTopUser(json a, answered l = {}) { socialAction(kWyndholmRequestTopUser, a, l); }
  void socialActionGetTopEgg(json a, answered l = {}) { socialAction(kWyndholmRequestTopEgg, a, l); }
  void socialActionGetRandomEgg(json a, answered l = {}) { socialAction(kWyndholmRequestRandomEgg, a, l); }
  void socialActionHeartEgg(json a, answered l = {}) { socialAction(kWyndholmRequestHeartEgg, a, l); }
  void socialActionInvite(json a, answered l = {}) { socialAction(kWyndholmRequestInvite, a, l); }
  void socialActionUpdateGuestList(json a, answered l = {}) { socialAction(kWyndholmRequestUpdateGuestList, a, l); }
  void socialActionTrickOrTreat(json a, answered l = {}) { socialAction(kWyndholmRequestTrickOrTreat, a, l); }
  void socialActionSendEvent(json a, answered l = {}) { socialAction(kWyndholmRequestSendEvent, a, l); }
  void socialActionQueryEvents(json a, answered l = {}) { socialAction(kWyndholmRequestQueryEvents, a, l); }
  void socialActionRemoveEvents(json a, answered l = {}) { socialAction(kWyndholmRequestRemoveEvents, a, l); }
  void socialActionCountEvents(json a, answered l = {}) { socialAction(kWyndholmRequestCountEvents, a, l); }
  void socialActionUploadCode(json a, answered l = {}) { socialAction(kWyndholmRequestUploadCode, a, l); }
  void socialActionCheckEggLaunch(json a = json::object(), answered l = {}) {
    socialAction(kWyndholmRequestCheckEggLaunch, a, l);
  }

  void socialActionSendValentine(const std::string& receiver, const std::string& houseType, const std::string& itemId,
                                 const communityListener& listener = {});
  void socialActionGetValentinesGiftList(const std::string& userName, const std::string& houseType,
                                         const communityListener& listener);
  void socialActionGetValentinesCount(const std::string& userName, const std::string& houseType,
                                      const communityListener& listener);

  /// They return the library's result code. The last two are for developers.
  int socialActionSetClientVersion();
  int socialActionSetUsingStagingServer(bool on);
  int socialActionSetUsingEmbeddedCredentials(bool on);  // nothing in the game calls it

  /// Tells the player about a result, and then goes on.
  void openWyndholmResultDialog(int code, std::function<void()> then = {});

  /// While the game is suspended a waiting request is parked: what comes meanwhile is delivered afterwards.
  void park();
  /// False when none was parked.
  bool unpark();

  /// What was sent and what came back, for scripted plays.
  std::vector<std::string> takeNoted();

 protected:
  void onDestroy() override;

 private:
  struct pending {
    std::string request;
    communityListener listener;
    int polls = 0;
    bool strangers = false;  // the library told about another request meanwhile
    bool awaits(const json& record) const;
  };
  int refusal(const std::string& request, const json& args) const;
  json prepared(const std::string& request, json args) const;
  void socialSetCallback(std::function<void(const json&)> callback);
  void socialActionSetupNextPoll();
  void poll();
  json socialActionGetLastResultData() const;
  void handleWyndholmResult(const json& record);
  void receiveWyndholmResultData(const json& record);
  void executeWyndholmListener(json record, communityListener listener = {});
  void note(std::string line);

  std::shared_ptr<dedUdevude> library;
  pending waiting, parked;
  json arrived;  // while the listener was parked
  stage::timer nextPoll;
  std::vector<std::string> noted;
};
