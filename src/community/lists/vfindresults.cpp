// The players whom a search finds, page after page. Those that the player marks become friends.
#include "app/app.h"
#include "app/social.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "community/lists/findwish.h"
#include "community/lists/playergrid.h"
#include "community/pieces.h"
#include "community/profile.h"
#include "data/booking.h"
#include "data/modeluser.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "ui/button.h"
#include "ui/popups.h"

namespace {

class vFindResults : public vPlayerGrid {
 public:
  explicit vFindResults(const viewArgs& a) : vPlayerGrid(a, {.title = "wyndholmFindResultsTitle", .margin = 50}) {
    const std::string text = a.as<findWish>().text;
    findParams["UN"] = text;
    if (isValidEmail(text)) findParams["E"] = text;
    addFriendsButton = addContextButton("add_friend", [this] { addMarked(); });
    addFriendsButton->visible = false;
    addBusyIndicator();
    search();
  }

 protected:
  void onStop() override {
    cancelSearch = true;
    stopDone();
  }

 private:
  void addBusyIndicator() {
    busyui = ui->add<group>({.at = {.y = AS::h90 - 15}});
    followWindow(*busyui, [it = busyui.get()](const box& window) { it->x = window.right - 86; });
    for (auto [file, turn] : {std::pair{"art/menus/loadingegg2.png", 360}, {"art/menus/loadingegg1.png", -360}})
      move(*busyui->add<image>({.file = file}), {.rotation = turn, .time = 2000, .repeats = 0});
  }

  void search() {
    APP->social->socialActionFindUser(findParams, whileHere([this](const json& record) { answered(record); }));
  }

  void answered(const json& record) {
    if (cancelSearch) return;
    const int code = numberIn(record, "resultcode", kResultDataMissing);
    if (code != kResultSuccess) {
      APP->social->openWyndholmResultDialog(code);
    } else {
      listPage(partIn(record, "resultdata"));
      findParams["continueScan"] = 1;
      if (numberIn(record, "cancontinue", 0) == 1) return search();
      if (cells() == 0) tellNobody();
    }
    move(*busyui, {.alpha = 0, .time = 300, .onComplete = [this] { busyui->clear(); }});
  }

  void tellNobody() const {
    if (known > 0)
      openPopup(popups::Ok, {.title = L("WYNDHOLM_FRIENDS_ALREADY_TITLE"), .body = L("WYNDHOLM_FRIENDS_ALREADY_BODY")});
    else
      APP->social->openWyndholmResultDialog(findParams.contains("E") ? kResultEmailNotFound : kResultProfileNotFound,
                                            whileHere([] { APP->loadView("PREV"); }));
  }

  void listPage(const json& rows) {
    const int before = cells();
    int left = B.maxFoundUsersCount;
    for (auto& row : rows) {
      if (left-- == 0) break;
      playerRow player = playerIn(row);
      player.D.reset();
      if (!received.insert(player.UN).second) continue;
      if (player.UN.empty() || player.UN == ownProfile().userName || isFriend(player.UN))
        ++known;
      else
        list(player, 250. * (cells() + 1 - before));
    }
  }

  void list(const playerRow& player, double delay) {
    const auto cell = addCell();
    const auto portrait = addPlayer(*cell, player);
    const auto outline =
        cell->add<image>({.file = socialArt("register/icon_outline"), .at = {.y = frameMiddle, .visible = false}});
    onTap(*portrait, [this, player, mark = outline.get()] { mark->visible = toggle(player); });
    move(*cell, {.alpha = 0, .time = 300, .delay = delay, .from = true});
  }

  /// Answers whether the player is marked now.
  bool toggle(const playerRow& player) {
    const bool was = std::erase_if(usersToAdd, [&](auto& p) { return p.UN == player.UN; }) > 0;
    const bool now = !was && std::ssize(usersToAdd) < roomForFriends();
    if (now) usersToAdd.push_back(player);
    addFriendsButton->visible = !usersToAdd.empty();
    return now;
  }

  void addMarked() {
    cancelSearch = true;
    book([this] {
      for (auto& player : usersToAdd)
        if (!isFriend(player.UN)) addFriend(player);
    });
    APP->loadView("vFriendsList");
  }

  json findParams;
  std::set<std::string> received;
  int known = 0;  // of those: the player, and who is a friend already
  std::vector<playerRow> usersToAdd;
  bool cancelSearch = false;
  std::shared_ptr<button> addFriendsButton;
  std::shared_ptr<group> busyui;
};

const viewEntry vFindResultsEntry("vFindResults", makeView<vFindResults>);

}  // namespace
