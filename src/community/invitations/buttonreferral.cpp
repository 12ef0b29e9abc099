#include "community/invitations/buttonreferral.h"
#include "app/app.h"
#include "community/pieces.h"
#include "community/profile.h"
#include "community/visits/visiting.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "ui/popups.h"

ButtonReferral::ButtonReferral(const Args& a)
    : button({.defaultFile = APP->session.visiting ? "art/menus/referral/bguest.png" : "art/menus/shelf/btn_invite.png",
              .onRelease = openReferrals,
              .at = a.at}) {
  id = "referral";
}

void openReferrals() {
  if (!ownProfile().userName.empty()) {
    if (APP->session.visiting) return rideTo("vGuestList");
    return APP->loadView("vReferralMeter");
  }
  openPopup(popups::OkCancel, {.title = L("REFERRAL_ERROR_DIALOG_TITLE"),
                               .body = L("REFERRAL_ERROR_DIALOG_TEXT"),
                               .icon = "art/menus/icon_wyndholm.png",
                               .ok = [] { rideTo("vSocial"); }});
}
