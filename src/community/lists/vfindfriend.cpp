// Where the player types the name or the e-mail address of a friend.
#include "app/app.h"
#include "community/icons.h"
#include "community/invitations/buttonreferral.h"
#include "community/lists/findwish.h"
#include "community/lists/playergrid.h"
#include "community/pieces.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "stage/textfield.h"
#include "ui/backdrop.h"

namespace {

class vFindFriend : public qvViewBase {
 public:
  explicit vFindFriend(const viewArgs& a) : qvViewBase(a) {
    ui->add<backdrop>({.file = socialArt("friendpg_bkg"), .growsFrom = .5});
    addRibbon(*ui, "wyndholmFindFriendsTitle");
    ui->add<button>({.defaultFile = "art/menus/btn_back.png",
                     .onRelease = [this] { leaveFor("PREV", {}); },
                     .at = {.x = 80, .y = 52, .id = "back"}});

    constexpr double line = AS::h40 - 9, maxSearchLength = 40;
    const auto plate = ui->add<image>(
        {.file = socialArt("register/register_textfield copy"), .at = {.x = AS::w45, .y = line, .xScale = .76}});
    txtSearch = ui->add<textfield>({.width = 550,
                                    .height = 70,
                                    .font = face::AndesExtraBold,
                                    .size = 30,
                                    .ink = communityInk,
                                    .ground = false,
                                    .placeholder = L("wyndholmFindFriendsInput"),
                                    .maxBytes = static_cast<std::size_t>(maxSearchLength),
                                    .at = {.x = AS::w45, .y = 246, .id = "name"}});
    btnSearch =
        ui->add<button>({.defaultFile = socialArt("SearchButton"),
                         .onRelease = [this] { leaveFor("vFindResults", {.more = findWish{txtSearch->text()}}); },
                         .at = {.y = line, .scale = .75, .id = "search"}});
    btnSearch->x = AS::w45 + plate->width() / 2 - btnSearch->boundsInParent().width() / 2;
    hear<fieldEvent>(txtSearch->events(), [this] { followText(); });
    followText();

    const auto invite = ui->add<ButtonReferral>({.at = {.x = AS::w50}});
    invite->y = plate->boundsInParent().bottom + 60 + invite->height() / 2;
  }

 protected:
  void onStart() override {
    APP->hideLoad({}, 100);
    startDone();
  }

 private:
  void followText() {
    const bool enough = txtSearch->text().size() >= 3;
    btnSearch->hold(!enough);
    btnSearch->alpha = enough ? 1 : .5;
  }

  void leaveFor(const std::string& view, const viewArgs& args) {
    txtSearch->blur();
    APP->loadView(view, args);
  }

  std::shared_ptr<textfield> txtSearch;
  std::shared_ptr<button> btnSearch;
};

const viewEntry vFindFriendEntry("vFindFriend", makeView<vFindFriend>);

}  // namespace
