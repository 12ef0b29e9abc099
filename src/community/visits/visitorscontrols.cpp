#include "community/visits/visitorscontrols.h"
#include "app/app.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "community/icons.h"
#include "community/invitations/buttonreferral.h"
#include "community/pieces.h"
#include "community/profanityfilter.h"
#include "community/profile.h"
#include "data/eggmanager.h"
#include "data/modelbase.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "ui/popups.h"

ButtonVisitNext::ButtonVisitNext(const Args& a)
    : button({.defaultFile = socialArt("next_arrow_btn"),
              .onRelease = [changed = a.changed] { visitNextUser(changed); },
              .at = a.at}) {
  id = "visitNext";
  const visitWish here = currentVisit();
  visible = nextVisit(here) && (here.mode != kWyndholmVisitModeFriend || friendList().size() > 1);
  keepIn(corner::topRight, *this, B.edgeBuffer);
}

static void offerFriendship(const playerRow& player, const std::function<void()>& then) {
  openPopup(popups::OkCancel, {.title = L("wyndholmConfirmAddFriendTitle"),
                               .body = fill(L("wyndholmConfirmAddFriendDesc"), {escapeMarkup(censorWord(player.UN))}),
                               .ok = [player, then] {
                                 if (!isFriend(player.UN)) addFriend({player.UN, player.AI, player.H, wallTime()});
                                 then();
                               }});
}

wyndholmprofile::wyndholmprofile(const Args& a) : group({.at = a.at}) {
  constexpr double margin = 13;
  const box plate = add<image>({.file = socialArt("avatar_overlay_narrow")})->bounds();
  const double tall = plate.height(), left = plate.left + tall + 12;
  addAvatar(*this, a.avatar, {plate.left + tall / 2, 0}, tall - 2 * margin, socialArt("register/icon_btn"));
  addName(*this, {a.username, face::BangoPro, 32, 275, 0, communityInk, {left, -20}});
  addHearts(*this, a.hearts, {left, 20}, 32, communityInk);

  if (currentVisit().mode == kWyndholmVisitModeFriend || roomForFriends() <= 0 || isFriend(a.username)) return;
  const auto offer = add<group>({});
  const auto ask = [player = playerRow{a.username, a.avatar, a.hearts}, offer = offer.get()] {
    offerFriendship(player, offer->whileHere([offer] { offer->visible = false; }));
  };
  const auto b = offer->add<button>(
      {.defaultFile = socialArt("add_friend"), .onRelease = ask, .at = {.scale = .6, .id = "addFriend"}});
  b->x = plate.right - margin - b->boundsInParent().width() / 2;
}

static constexpr double badgeScale = .75;

static void keepOffEgg(group& badge) {
  constexpr double eggsEdge = AS::w50 + 175;
  followWindow(badge, [&badge](const box& window) {
    badge.setScale(std::min(badgeScale, (window.right - B.edgeBuffer - eggsEdge) / badge.bounds().width()));
  });
}

visitorsControls::visitorsControls(const Args& a) : group({.at = a.at}) {
  const auto& host = APP->manager->visit.value();
  badge = add<wyndholmprofile>({.avatar = host.AI, .username = host.UN, .hearts = host.H, .at = {.scale = badgeScale}});
  if (a.besideEgg) keepOffEgg(*badge);
  keepIn(corner::bottomRight, *badge, B.edgeBuffer);
  arrow = add<ButtonVisitNext>({.changed = a.changed});
  if (a.guestList && host.visitMode == kWyndholmVisitModeReferral)
    keepIn(corner::topLeft, *add<ButtonReferral>({}), 10);
}
