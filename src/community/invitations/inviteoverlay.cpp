#include "community/invitations/inviteoverlay.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "community/invitations/rewardmeter.h"
#include "community/pieces.h"
#include "community/profanityfilter.h"
#include "community/visits/visiting.h"
#include "framework/localizer.h"
#include "items/itemlook.h"
#include "items/rewardicon.h"
#include "ui/addondialog.h"
#include "ui/popups.h"
#include "ui/sounds.h"

namespace {

constexpr double FONT_SIZE = 26, NAME_X = 128, AVATAR_X = 56, AVATAR_SIZE = 80, TIMER_X = 570;
constexpr double REWARD_RIGHT = 562, REWARD_WIDTH = 150, REWARD_HEIGHT = 64, gap = 10;
constexpr color rowInk{.145f, .145f, .145f};

void offerVisit(const std::string& name) {
  playSound("cork");
  openPopup(popups::OkCancel,
            {.title = L("INVITE_OVERLAY_VISIT_DIALOG_TITLE"),
             .body = fill(L("INVITE_OVERLAY_VISIT_DIALOG_TEXT"), {escapeMarkup(censorWord(name))}),
             .ok = [name] {
               APP->currentView->after(100, [name] { visitPlayer({kWyndholmVisitModeReferral, name}); });
             }});
}

}  // namespace

void tellTimeLeft(const pendingInvite& invite, std::function<void()> then) {
  openPopup(popups::Ok,
            {.title = L("INVITE_OVERLAY_PENDING_DIALOG_TITLE"),
             .body = fill(L("INVITE_OVERLAY_PENDING_DIALOG_TEXT"),
                          {addressInText(invite.email), getTimeRemainingText(timeLeftOf(invite.inviteDate))}),
             .ok = std::move(then)});
}

InviteOverlay::InviteOverlay(const Args& a) : group({.at = a.at}) {
  const bool accepted = std::holds_alternative<acceptedInvite>(a.invite);
  add<image>({.file = referralArt(accepted ? "GuestListOverlayBrown" : "GuestListOverlayGrey")})->anchorX = 0;
  std::visit([this](auto& invite) { this->show(invite); }, a.invite);
  if (a.isNewInvite)
    add<image>({.file = "art/menus/nav_badge.png",
                .at = {.x = AVATAR_X + AVATAR_SIZE / 2, .y = 8 - AVATAR_SIZE / 2, .id = "new"}});
}

void InviteOverlay::show(const acceptedInvite& guest) {
  const double limit = guest.inviteNum > 0 ? addReward(guest.inviteNum) : REWARD_RIGHT;
  addName(*this, {.name = guest.username,
                  .font = face::AndesExtraBold,
                  .size = FONT_SIZE,
                  .width = limit - gap - NAME_X,
                  .anchorX = 0,
                  .ink = rowInk,
                  .at = {NAME_X, 0}});
  addAvatar(*this, guest.avatar, {AVATAR_X, 0}, AVATAR_SIZE, referralArt("GuestListIconUnknown"));
  onTap([name = guest.username] { offerVisit(name); });
}

void InviteOverlay::show(const pendingInvite& invite) {
  add<image>({.file = referralArt("GuestListIconUnknown"), .at = {.x = AVATAR_X}});
  const auto address =
      add<label>({.font = face::AndesExtraBold, .size = FONT_SIZE, .ink = rowInk, .at = {.x = NAME_X}});
  const auto time = add<label>({.font = face::Andes, .size = 30, .ink = rowInk, .at = {.x = TIMER_X}});
  address->anchorX = 0, time->anchorX = 1;
  const auto countDown = [invite, address, time] {
    const std::string text = getTimeRemainingText(timeLeftOf(invite.inviteDate));
    if (text == time->written()) return;
    time->write(text);
    address->write(truncated(invite.email, face::AndesExtraBold, FONT_SIZE, TIMER_X - time->width() - gap - NAME_X));
  };
  countDown();
  eachFrame(countDown);
  onTap([invite] {
    if (timeLeftOf(invite.inviteDate) <= 0) return;
    playSound("cork");
    tellTimeLeft(invite);
  });
}

double InviteOverlay::addReward(int inviteNum) {
  const auto found = std::ranges::find(B.REWARD_TIERS, inviteNum, &rewardTier::invites);
  const rewardTier tier = found != B.REWARD_TIERS.end() ? *found : rewardTier{.coins = B.REFERRAL_INVITEE_REWARD};
  std::shared_ptr<node> picture;
  if (tier.reward.empty())
    picture = addCoinHeap(*this, tier.coins, 50, 4);
  else
    picture = add<sprite>({.file = REWARD_ICON_SHEET, .frame = rewardFrame(tier.reward)});
  fitInto(*picture, REWARD_WIDTH, REWARD_HEIGHT);
  picture->x = REWARD_RIGHT - picture->boundsInParent().right;
  return picture->boundsInParent().left;
}

/// A touch that begins to scroll is cancelled by the list.
void InviteOverlay::onTap(std::function<void()> action) {
  onTouch([action = std::move(action)](touch& t) {
    if (getActivePopup() || !APP->dialogs->dialogs().empty() || APP->loading() || !t.keep()) return false;
    if (t.phase == touch::ended) action();
    return true;
  });
}
