#include "community/invitations/invitationwalk.h"
#include "app/app.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "community/invitations/dialogadduseraccounts.h"
#include "community/invitations/inviteoverlay.h"
#include "community/profanityfilter.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "stage/device.h"
#include "ui/addondialog.h"
#include "ui/popups.h"

invitationWalk::invitationWalk(const Args& a) : reply(a) { goOn()(); }

std::function<void()> invitationWalk::goOn() {
  return whileHere([this] { after(1, [this] { handleNextInvitation(); }); });
}

void invitationWalk::handleNextInvitation() {
  while (inviteIndex < reply.rows.size()) {
    const json& row = reply.rows[inviteIndex++];
    const pendingInvite invite{textIn(row, "E"), inviteDateIn(row)};
    if (invite.email.empty()) continue;
    if (invite.inviteDate == 0) return meet(row);
    if (invite.inviteDate != reply.inviteTime) return tellTimeLeft(invite, goOn());
    filteredEmailList.push_back(invite.email);
  }
  finish();
}

void invitationWalk::meet(const json& row) {
  std::vector<playerRow> candidates;
  int friends = 0;
  for (auto& p : playersBehind(row)) {
    if (isFriend(p.username))
      ++friends;
    else if (p.username != ownProfile().userName)
      candidates.push_back({.UN = p.username, .AI = p.avatar});
  }
  const std::string address = addressInText(textIn(row, "E"));
  const auto tell = [&](const char* key) { openPopup(popups::Ok, {.body = fill(L(key), {address}), .ok = goOn()}); };
  if (std::ssize(candidates) > std::max(0, roomForFriends())) return tell("SEND_INVITE_MAX_FRIENDS");
  if (candidates.size() > 1) return choose(address, candidates);
  if (candidates.empty())
    return tell(friends > 1    ? "SEND_INVITE_ALREADY_FRIEND_MULTI"
                : friends == 1 ? "SEND_INVITE_ALREADY_FRIEND"
                               : "SEND_INVITE_CURRENT_USER");
  const playerRow player = candidates.front();
  openPopup(popups::OkCancel,
            {.body = fill(L("SEND_INVITE_ALREADY_REGISTERED"), {address, escapeMarkup(censorWord(player.UN))}),
             .ok =
                 [player, next = goOn()] {
                   addFriend(player);
                   next();
                 },
             .cancel = goOn()});
}

/// Page by page.
void invitationWalk::choose(const std::string& address, std::vector<playerRow> candidates) {
  if (candidates.empty()) return handleNextInvitation();
  const auto end = candidates.begin() + std::min<std::ptrdiff_t>(std::ssize(candidates), B.REFERRAL_DIALOG_MAX_USERS);
  const std::vector<playerRow> page(candidates.begin(), end), rest(end, candidates.end());
  APP->dialogs->open<dialogAddUserAccounts>(
      {.userNames = page,
       .body = fill(L("SEND_INVITE_REGISTERED_MULTI"), {address}),
       .fn = whileHere([this, address, rest](const std::vector<playerRow>& picked) {
         toAddLater.insert(toAddLater.end(), picked.begin(), picked.end());
         after(1, [this, address, rest] { choose(address, rest); });
       })});
}

static void tellNoMail() {
  openPopup(popups::Ok,
            {.title = L("SEND_INVITE_CANNOT_SHOW_POPUP_TITLE"), .body = L("SEND_INVITE_CANNOT_SHOW_POPUP_TEXT")});
}

void invitationWalk::finish() {
  for (auto& player : toAddLater)
    if (!isFriend(player.UN)) addFriend(player);
  if (!filteredEmailList.empty() && !device::openLink(invitationMail(filteredEmailList), tellNoMail)) tellNoMail();
  destroy();
}
