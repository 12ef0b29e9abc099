// The road to the online community: `APP->social`. A request goes to the native library, is polled until it is done,
// and its outcome reaches the listener exactly once. One request waits at a time; others are refused meanwhile.
//   APP->social->socialAction(kWyndholmRequestVisit, {{"UN", name}}, [](const json& result) { … });
// Its operations stand in community/social.cpp.
#pragma once
#include <functional>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>
#include "app/session.h"
#include "stage/life.h"

class dedUdevude;

class addonSocial : public stage::life {
 public:
  using json = nlohmann::json;

  /// Every answer takes this road, whoever made it: the library tells its news through it, too.
  void bind(const std::shared_ptr<dedUdevude>& library);

  /// Sends a request by its name. The listener gets its result record, also when it is refused; without one nothing
  /// waits, and the outcome is dropped.
  void socialAction(const std::string& request, json args = json::object(), const communityListener& listener = {});
  bool socialActionIsPending() const { return waiting.listener != nullptr; }

  void socialActionSendValentine(const std::string& receiver, const std::string& houseType, const std::string& itemId,
                                 const communityListener& listener = {});
  void socialActionGetValentinesGiftList(const std::string& userName, const std::string& houseType,
                                         const communityListener& listener);
  void socialActionGetValentinesCount(const std::string& userName, const std::string& houseType,
                                      const communityListener& listener);

  /// For developers. They answer the library's result code.
  int socialActionSetUsingStagingServer(bool on);
  int socialActionSetUsingEmbeddedCredentials(bool on);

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
  void poll();
  void pollAgain();
  void received(const json& record);
  void learn(const json& record);
  void deliver(json record, const communityListener& to);
  void finish(const json& record);
  void note(std::string line);

  std::shared_ptr<dedUdevude> library;
  pending waiting, parked;
  json arrived;  // while the listener was parked
  stage::timer nextPoll;
  std::vector<std::string> noted;
};
