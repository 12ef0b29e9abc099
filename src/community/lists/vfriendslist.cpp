// The player's friends: a tap is a visit.
#include "community/lists/playergrid.h"
#include "community/pieces.h"
#include "community/profile.h"
#include "community/visits/visiting.h"
#include "framework/localizer.h"
#include "stage/clock.h"
#include "ui/button.h"

namespace {

class vFriendsList : public vPlayerGrid {
 public:
  explicit vFriendsList(const viewArgs& a)
      : vPlayerGrid(a, {.title = "wyndholmFriendsListTitle", .cellHeight = underFrame + heartLine + 28}) {
    const auto friends = friendList();
    if (!friends.empty()) addContextButton("btn_remove", [] { APP->loadView("vEditFriends"); });
    if (roomForFriends() > 0)
      addCell()->add<button>({.defaultFile = socialArt("add_friend"),
                              .onRelease = [] { APP->loadView("vFindFriend"); },
                              .at = {.y = frameMiddle, .id = "find"}});
    for (auto& one : friends) {
      const auto cell = addCell();
      onTap(*addPlayer(*cell, one), [name = one.UN] { visitPlayer({kWyndholmVisitModeFriend, name}); });
      if (one.D) addLastVisit(*cell, static_cast<std::int64_t>(*one.D));
    }
  }

 private:
  static void addLastVisit(group& cell, std::int64_t when) {
    const auto date = clock::format(L("wyndholmShortDate").c_str(), when);
    const auto line = cell.add<label>({.text = L("wyndholmFriendLastVisit") + " " + date,
                                       .font = face::Andes,
                                       .size = 18,
                                       .width = frameSize,
                                       .align = alignment::left,
                                       .ink = ink,
                                       .at = {.y = underFrame + heartLine - 2}});
    line->anchorY = 0;
  }
};

const viewEntry vFriendsListEntry("vFriendsList", makeView<vFriendsList>);

}  // namespace
