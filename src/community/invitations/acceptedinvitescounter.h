// How many invitations were accepted, of all that are still known: "3/5".
#pragma once
#include "stage/node.h"

class AcceptedInvitesCounter : public stage::group {
 public:
  struct Args {
    bool disableUpdate = false;  // it keeps its first numbers
    stage::place at;
  };
  explicit AcceptedInvitesCounter(const Args& a);

 private:
  void updateInviteCounts();
  std::shared_ptr<group> numbers;
};
