#include "community/invitations/acceptedinvitescounter.h"
#include "app/fonts.h"
#include "community/invitations/referrals.h"
#include "community/invitations/rewardmeter.h"
#include "community/pieces.h"
#include "stage/image.h"
#include "stage/label.h"

using namespace stage;

AcceptedInvitesCounter::AcceptedInvitesCounter(const Args& a) : group({.at = a.at}) {
  add<image>({.file = referralArt("InviteCountOverlay")});
  numbers = add<group>({});
  updateInviteCounts();
  if (!a.disableUpdate) eachFrame([this] { updateInviteCounts(); });
}

void AcceptedInvitesCounter::updateInviteCounts() {
  const int accepted = acceptedCount();
  const std::string ofAll = "/" + std::to_string(accepted + std::ssize(pendingInvites()));
  const std::string text = std::to_string(accepted) + ofAll;
  if (std::exchange(says, text) == text) return;
  constexpr double besideEnvelope = 17, gap = 4;
  numbers->clear();
  const auto came = numbers->add<group>({});
  writeDigits(came, accepted, 72);
  const auto all = numbers->add<label>({.text = ofAll, .font = face::AndesExtraBold, .size = 40});
  all->shrinkTo(76);
  all->x = came->boundsInParent().right + gap - all->boundsInParent().left;
  numbers->x = besideEnvelope - numbers->bounds().centre().x;
}
