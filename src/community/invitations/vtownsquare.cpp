#include "community/invitations/vtownsquare.h"
#include "app/app.h"
#include "app/textbox.h"
#include "community/invitations/acceptedinvitescounter.h"
#include "community/invitations/referrals.h"
#include "community/invitations/rewardmeter.h"
#include "community/lists/playergrid.h"
#include "community/pieces.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "stage/stage.h"
#include "ui/backdrop.h"
#include "ui/button.h"

vTownSquare::vTownSquare(const viewArgs& a, const square& s) : qvViewBase(a) {
  ui->add<backdrop>({.file = referralArt("bg_wyndholm_unlocked")});
  greenLight = ui->add<image>(
      {.file = referralArt("BG_GREENOVERLAY"),
       .at = {.x = AS::w50 - 5, .y = (AS::height + 10) / 2 + 10, .visible = acceptedCount() < lastTierInvites()}});
  middle = ui->add<group>({});

  const auto title = ui->add<group>({});
  addRibbon(*title, s.title);
  followWindow(*this, [title](const box& window) { title->y = window.top; });
  const auto back = ui->add<button>(
      {.defaultFile = "art/menus/btn_back.png", .onRelease = [this] { goBack(); }, .at = {.id = "back"}});
  binvite = addInviteButton(*ui, {});
  keepIn(corner::topLeft, *back, 10);
  keepIn(corner::topRight, *binvite, 10);
  keepIn(corner::bottomLeft, *ui->add<AcceptedInvitesCounter>({.disableUpdate = !s.counts}), 15);
}

std::shared_ptr<button> vTownSquare::addInviteButton(group& to, point at) {
  return to.add<button>({.defaultFile = "art/menus/shelf/btn_invite.png",
                         .onRelease = [] { APP->loadView("vSendInvite"); },
                         .at = {.x = at.x, .y = at.y, .id = "invite"}});
}

void vTownSquare::update() {
  qvViewBase::update();
  if (acceptedCount() >= lastTierInvites()) greenLight->visible = false;
}

std::shared_ptr<formattedText> vTownSquare::addStory(group& to, const std::string& key, double size, const box& room) {
  const auto text = to.add<formattedText>({.text = "{" + L(key) + "}",
                                           .font = face::AndesExtraBold,
                                           .fontSize = size,
                                           .fontColor = {1, .929f, .773f},
                                           .strokeColor = {.278f, .059f, .059f},
                                           .width = room.width(),
                                           .align = alignment::centre,
                                           .at = {.x = room.centre().x, .y = room.centre().y}});
  text->fitInto(0, room.height());
  return text;
}
