// The player picks the picture that stands for them: any creature that they have hatched.
#include "app/app.h"
#include "community/icons.h"
#include "community/lists/playergrid.h"
#include "community/pieces.h"
#include "community/profile.h"
#include "data/booking.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "ui/popups.h"

namespace {

constexpr double avatarSize = 160;

/// No challenge is left.
bool holdsTrophy() { return !APP->session.user->challenge.contains("expiry"); }

void choose(int avatar) {
  book([&] {
    auto& me = ownProfile();
    me.avatarIcon = avatar + (holdsTrophy() || me.avatarIcon > trophyMark ? trophyMark : 0);
    APP->session.user->setShareRequired(true);
  });
  APP->loadView("PREV");
}

void tellLocked() { openPopup(popups::Ok, {.title = L("avatarLockedTitle"), .body = L("avatarLockedBody")}); }

class vAvatarList : public vPlayerGrid {
 public:
  explicit vAvatarList(const viewArgs& a)
      : vPlayerGrid(a, {.title = "wyndholmAvatarListTitle", .margin = 50, .cellHeight = avatarSize}) {
    for (auto& def : getAvatarIconDefs()) {
      const bool unlocked = APP->session.user->encyc.hatchedeggs.contains(def.key);
      const auto cell = addCell();
      const auto picture = cell->add<image>(
          {.file = def.img, .at = {.y = avatarSize / 2, .scale = def.scale, .alpha = unlocked ? 1 : .5}});
      // The portraits are cut square: a frame ends them.
      cell->add<image>({.file = socialArt("register/eggicon"), .at = {.y = avatarSize / 2}});
      onTap(*picture, [unlocked, avatar = cells()] {
        if (unlocked)
          choose(avatar);
        else
          tellLocked();
      });
    }
  }
};

const viewEntry vAvatarListEntry("vAvatarList", makeView<vAvatarList>);

}  // namespace
