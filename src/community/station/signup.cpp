#include "community/station/signup.h"
#include "app/app.h"
#include "app/audio.h"
#include "app/social.h"
#include "app/textbox.h"
#include "app/train.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "community/profanityfilter.h"
#include "community/profile.h"
#include "community/station/dialogsocialregistration.h"
#include "data/booking.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "ui/addondialog.h"
#include "ui/popups.h"

namespace {

using goOn = std::function<void()>;

bool stillValid(const json& invitation) {
  const json sent = invitation.value("EXPIRY", json());
  return sent.is_number() && sent.get<double>() + B.INVITATION_EXPIRY_SECONDS >= std::floor(wallTime());
}

void welcome(const json& regData, const json& data, const goOn& then) {
  const std::string inviter = textIn(data, "INVITEE");
  const bool rewarded = !inviter.empty() && stillValid(data);
  book([&] {
    auto& me = ownProfile();
    me.userName = regData["UN"], me.email = regData["E"], me.avatarIcon = regData["AI"];
    APP->session.user->setShareRequired(false);
    if (!rewarded) return;
    APP->session.user->adjustCoins(B.REFERRAL_INVITED_REWARD, true);
    if (!isFriend(inviter)) addFriend({.UN = inviter, .AI = 1});
  });
  if (!inviter.empty()) APP->AT("invitesaccepted", {{"inviter", inviter}});
  if (!rewarded) return then();
  openPopup(popups::Ok, {.title = L("REWARD_REGISTER_INVITED_TITLE"),
                         .body = fill(L("REWARD_REGISTER_INVITED_BODY"),
                                      {N(B.REFERRAL_INVITED_REWARD), escapeMarkup(censorWord(inviter))}),
                         .ok = then});
}

void refused(int code, const goOn& again) {
  if (auto& kept = APP->session.profileReg) {
    if (code == kResultProfileAlreadyInUse) kept->userName.clear();
    if (code == kResultEmailAlreadyInUse) kept->email.clear();
  }
  APP->audio->fadeOut(9, 150);
  APP->social->openWyndholmResultDialog(code, again);
}

void registerUserCallback(const json& regData, const json& record, const goOn& then, const goOn& again) {
  const int code = numberIn(record, "resultcode", kResultDataMissing);
  if (code == kResultSuccess)
    welcome(regData, partIn(record, "resultdata"), then);
  else
    refused(code, again);
}

void send(const dialogSocialRegistration& form, const goOn& then, const goOn& again) {
  const signUpEntries typed = form.entries();
  const json regData{{"E", typed.email}, {"UN", typed.userName}, {"AI", form.avatarIcon}, {"ME", form.getCheckBox()}};
  APP->session.profileReg = typed;
  APP->train->startTrainAnim([regData, then, again] {
    APP->social->socialActionRegister(regData,
                                      [=](const json& record) { registerUserCallback(regData, record, then, again); });
  });
}

}  // namespace

void registerUser(const goOn& registered, const goOn& again) {
  APP->dialogs->open<dialogSocialRegistration>({.callback = [registered, again](const dialogPress& p) {
    if (p.key == "ok")
      send(static_cast<dialogSocialRegistration&>(p.dialog), registered, again);
    else
      APP->gotoView("vNhood");
  }});
}
