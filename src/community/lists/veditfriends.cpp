// Takes friends off the player's list.
#include "community/icons.h"
#include "community/lists/playergrid.h"
#include "community/profile.h"
#include "framework/localizer.h"
#include "ui/button.h"
#include "ui/popups.h"

namespace {

void askToRemove(const std::string& name, group& cell) {
  openPopup(popups::OkCancel, {.title = L("wyndholmConfirmRemoveFriendTitle"),
                               .body = L("wyndholmConfirmRemoveFriendBody"),
                               .ok = [name, empty = cell.whileHere([&cell] { cell.clear(); })] {
                                 if (removeFriend(name)) empty();
                               }});
}

class vEditFriends : public vPlayerGrid {
 public:
  explicit vEditFriends(const viewArgs& a) : vPlayerGrid(a, {.title = "wyndholmEditFriendsTitle"}) {
    for (playerRow one : friendList()) {
      if (one.AI >= trophyMark) one.AI = (one.AI - trophyMark) % trophyMark;
      const auto cell = addCell();
      addPlayer(*cell, one);
      cell->add<button>({.defaultFile = "art/menus/bcancel.png",
                         .onRelease = [name = one.UN, it = cell.get()] { askToRemove(name, *it); },
                         .at = {.y = frameMiddle, .id = "remove" + std::to_string(cells())}});
    }
  }
};

const viewEntry vEditFriendsEntry("vEditFriends", makeView<vEditFriends>);

}  // namespace
