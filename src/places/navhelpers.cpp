#include "places/navhelpers.h"
#include "app/app.h"
#include "app/store.h"
#include "community/visits/visiting.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "ui/popups.h"

namespace {

struct homeOffer {
  std::string name, icon, seen;
};
const homeOffer* offerFor(const std::string& housetype) {
  static const std::map<std::string, homeOffer> offers{
      {"haunted", {"TumbkinHauntedHouse_and_t", "art/iap/pkghauntedhouse.png", "HauntedDefaultHomePopupViewed"}},
      {"enchanted", {"TumbkinEnchantedCastle_and_t", "art/iap/pkgcastle.png", "EnchantedDefaultHomePopupViewed"}},
  };
  const auto it = offers.find(housetype);
  return it == offers.end() ? nullptr : &it->second;
}

/// Once for each house, whether or not it already is the home. An offer that never came on screen comes again.
void offerAsHome(const std::string& housetype) {
  const auto* offer = APP->session.visiting ? nullptr : offerFor(housetype);
  if (!offer || getLSItem(offer->seen, false)) return;
  const auto mark = [offer] { setLSItem(offer->seen, true); };
  if (APP->session.user->defaultHouse == housetype) return mark();
  openPopup(popups::OkCancel, {.title = L("DEFAULT_HOUSE_POPUP_TITLE"),
                               .body = fill(L("DEFAULT_HOUSE_POPUP_BODY"), {L(offer->name)}),
                               .icon = offer->icon,
                               .ok = [housetype] { book([&] { APP->session.user->defaultHouse = housetype; }); },
                               .cancel = saveSoon,
                               .onOpened = mark});
}

}  // namespace

void gotoHouse(const std::shared_ptr<modelHouse>& house, const std::string& view) {
  APP->session.house = house;
  APP->showLoad([house, view] {
    APP->session.leaveCareRoom();
    APP->gotoView(view, {.fromView = APP->currentView ? APP->currentView->name : ""});
    offerAsHome(house->housetype);
  });
}

void takeTrain() { rideTo("vSocial"); }
