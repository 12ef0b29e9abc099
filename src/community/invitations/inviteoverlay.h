// A row of the guest list: a guest, who can be visited, or an invitation that counts down. Its origin is the middle of
// its left edge.
#pragma once
#include <variant>
#include "community/invitations/referrals.h"
#include "stage/label.h"

class InviteOverlay : public stage::group {
 public:
  struct Args {
    std::variant<acceptedInvite, pendingInvite> invite;
    bool isNewInvite = false;
    stage::place at;
  };
  explicit InviteOverlay(const Args& a);

 private:
  void show(const acceptedInvite& guest);
  void show(const pendingInvite& invite);
  /// Returns its left edge.
  double addReward(int inviteNum);
  void onTap(std::function<void()> action);
};

/// Tells how long an invitation still runs.
void tellTimeLeft(const pendingInvite& invite, std::function<void()> then = {});
