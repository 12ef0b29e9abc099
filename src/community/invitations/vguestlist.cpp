// Every invitation that the player has sent: the guests, the newest first, and then those that wait for an answer.
#include "community/invitations/inviteoverlay.h"
#include "community/invitations/rewardmeter.h"
#include "community/invitations/vtownsquare.h"
#include "data/booking.h"
#include "data/modeluser.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "stage/scrollview.h"
#include "stage/stage.h"
#include "ui/backdrop.h"
#include "ui/button.h"
#include "ui/sounds.h"

namespace {

constexpr double SCROLL_VIEW_WIDTH = 600, OVERLAY_SPACING = 20, TOP_OVERLAY_OFFSET = 120, listTop = 10;

/// In the order in which they are shown. A further name is as new as the invitation that brought it.
std::vector<InviteOverlay::Args> allRows() {
  std::vector<InviteOverlay::Args> rows;
  int number = 0;
  for (auto& guest : acceptedInvites()) {
    if (guest.inviteNum > 0) number = guest.inviteNum;
    rows.push_back({.invite = guest, .isNewInvite = number > APP->session.user->viewedNumAcceptedInvites});
  }
  std::ranges::reverse(rows);
  for (auto& invite : pendingInvites()) rows.push_back({.invite = invite});
  return rows;
}

class vGuestList : public vTownSquare {
 public:
  explicit vGuestList(const viewArgs& a) : vTownSquare(a, {.title = "GUEST_LIST_VIEW_TITLE", .counts = false}) {
    const auto edge = middle->add<group>({});
    followWindow(*this, [edge](const box& window) { edge->x = window.right; });
    list = edge->add<group>({});
    if (const auto rows = allRows(); rows.empty())
      askForInvitations();
    else
      addRows(rows);
    middle->add<backdrop>({.file = referralArt("GuestListScrollViewMask")});
    bookSoon([] { APP->session.user->viewedNumAcceptedInvites = acceptedCount(); });
  }

  std::optional<std::string> handleABK() override {
    if (ui->touchable) goBack();
    return "";
  }

 protected:
  void onStart() override {
    APP->hideLoad({}, 100);
    startDone();
    playSound("swoosh3");
    move(*list, {.x = -SCROLL_VIEW_WIDTH - 20, .time = TRANSITION_TIME});
    rememberWayBack();
  }

  void goBack() override {
    if (const auto kept = std::exchange(APP->session.referralHistory, nullptr)) APP->history = *kept;
    playSound("swoosh2");
    ui->touchable = false;
    move(*list,
         {.x = 0, .time = TRANSITION_TIME, .onComplete = [] { APP->loadView("PREV", {.fromView = "guestlist"}); }});
  }

 private:
  /// Who comes back from a visit keeps the way that was taken before it.
  static void rememberWayBack() {
    const auto& way = APP->history.entries();
    const bool fromMeter = way.size() > 1 && way[way.size() - 2].view == "vReferralMeter";
    if (fromMeter || !APP->session.referralHistory)
      APP->session.referralHistory = std::make_shared<viewHistory>(APP->history);
  }

  void askForInvitations() {
    addStory(*list, "GUEST_LIST_NO_INVITE_TEXT", 30, {30, 430, SCROLL_VIEW_WIDTH - 30, 570});
    binvite->destroy();
    addInviteButton(*list, {SCROLL_VIEW_WIDTH / 2, AS::h55});
  }

  void addRows(std::vector<InviteOverlay::Args> rows) {
    const auto view =
        list->add<scrollview>({.width = SCROLL_VIEW_WIDTH, .height = AS::height - 5 - listTop, .at = {.y = listTop}});
    double offset = TOP_OVERLAY_OFFSET;
    for (auto& args : rows) {
      args.at.id = "row" + std::to_string(view->content()->count() + 1);
      const auto row = view->content()->add<InviteOverlay>(args);
      row->y = offset + row->height() / 2;
      offset += row->height() + OVERLAY_SPACING;
    }
    constexpr double behindHedge = 30;
    view->setScrollHeight(offset + behindHedge);
  }

  std::shared_ptr<group> list;
};

const viewEntry vGuestListEntry("vGuestList", makeView<vGuestList>);

}  // namespace
