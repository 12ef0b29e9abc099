#include "items/buttoninstahatch.h"
#include "app/app.h"
#include "data/booking.h"
#include "data/itemdef.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "ui/popups.h"

namespace {

/// The egg is due from now on, also when the game ends before it has hatched.
void hatchNow(const std::shared_ptr<modelEgg>& egg) {
  modelUser& user = *APP->session.user;
  if (user.instahatches <= 0 || !egg->alive()) return;
  book([&] {
    --user.instahatches;
    egg->applyItem({.id = "instahatch"});
    egg->created = std::min(egg->created, wallTime() - egg->bodydata().hatchtime);
  });
  APP->showLoad([egg] {
    APP->session.egg = egg;
    APP->gotoView("vHatchEgg", {.fromView = APP->currentView->name});
  });
}

}  // namespace

ButtonInstaHatch::ButtonInstaHatch(const Args& a)
    : button({.defaultFile = "art/iap/btn_buy_Instahatch_small.png",
              .onRelease = [egg = a.egg] { instaHatchTapped(egg); },
              .at = a.at}) {
  if (id.empty()) id = "instahatch";
}

void instaHatchTapped(const std::shared_ptr<modelEgg>& egg) {
  const int stock = APP->session.user->instahatches;
  if (stock <= 0) return;
  openPopup(popups::UseItem, {.title = L("TumbkinInstaHatch_and_t"),
                              .body = L("TumbkinInstaHatch_and_d"),
                              .icon = "art/menus/icon_instahatch.png",
                              .count = N(stock),
                              .ok = [egg] { hatchNow(egg); }});
}
