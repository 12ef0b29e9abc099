// Tells the player what became of the addresses that were sent, one message at a time, and at the end opens the mail
// to those who are newly invited. Then it ends itself.
#pragma once
#include <nlohmann/json.hpp>
#include "community/profile.h"
#include "stage/life.h"

class invitationWalk : public stage::life {
 public:
  struct Args {
    nlohmann::json rows;    // of the community's answer
    double inviteTime = 0;  // of the request
  };
  explicit invitationWalk(const Args& a);

 private:
  void handleNextInvitation();
  void meet(const nlohmann::json& row);
  void choose(const std::string& address, std::vector<playerRow> candidates);
  void finish();
  /// Makes what a message's button calls: it goes on to the next address.
  std::function<void()> goOn();

  const Args reply;
  std::size_t inviteIndex = 0;
  std::vector<playerRow> toAddLater;
  std::vector<std::string> filteredEmailList;  // newly invited
};
