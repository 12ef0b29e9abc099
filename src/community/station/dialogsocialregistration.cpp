#include "community/station/dialogsocialregistration.h"
#include "app/app.h"
#include "app/textbox.h"
#include "community/icons.h"
#include "community/pieces.h"
#include "community/profanityfilter.h"
#include "community/profile.h"
#include "data/modeluser.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "stage/shape.h"
#include "stage/textfield.h"
#include "ui/addondialog.h"
#include "ui/banner.h"
#include "ui/button.h"
#include "ui/popups.h"

namespace {

constexpr std::size_t maxEmailLength = 40, maxUserNameLength = 16;

std::string cleanTextInput(const std::string& text) {
  const auto first = text.find_first_not_of(' ');
  return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

/// The dialog has its say before the caller does.
dialogArgs checkedBy(dialogArgs a, std::function<bool(const std::string&)> accepts) {
  a.callback = [accepts, then = a.callback](const dialogPress& p) { return accepts(p.key) && then(p); };
  return a;
}

}  // namespace

std::string signUpError(const signUpEntries& typed) {
  const std::string name = lowered(cleanTextInput(typed.userName));
  if (typed.email.empty() || typed.userName.empty()) return "whErrMissingFields";
  if (!isValidEmail(typed.email)) return "whErrEmailInvalid";
  if (name.size() < 3) return "whErrUsernameTooShort";
  if (checkWord(name)) return "whErrUsernameProfanity";
  for (auto ours : {"wyndholm", "tarnwick", "tarn wick", "tumbkin", "tumb kin", "trk"})
    if (name.find(ours) != std::string::npos) return "whErrUsernameRestricted";
  return {};
}

dialogSocialRegistration::dialogSocialRegistration(const dialogArgs& a)
    : dialogBase(checkedBy(a, [this](const std::string& key) { return accepts(key); })),
      avatarIcon(ownProfile().avatarIcon) {
  // The form is painted to measure; where a window shows more than the picture, the wall goes on.
  gui->add<rectangle>({.width = 8000, .height = 8000, .look = {.fill = color{1, .922f, .702f}}});
  dbg = gui->add<image>({.file = socialArt("register/bkg"), .at = {.x = AS::w50, .y = AS::sceneryY}});
  calcBGDimensions();
  createTitleText(L("dlgSocialRegistrationTitle"), communityInk);
  moveTitle(0, 80);

  const auto kept = std::exchange(APP->session.profileReg, {}).value_or(signUpEntries{});
  txtEmail = addField("email", "dlgSocialRegistrationDefEMail", kept.email, 160, maxEmailLength);
  txtUsername = addField("username", "dlgSocialRegistrationDefUsername", kept.userName, 264, maxUserNameLength);
  addCheckBox(kept.news);
  addPortrait();
  createButtons({"cancel", "ok"}, 460);
  bui->y = 530;
}

std::shared_ptr<textfield> dialogSocialRegistration::addField(const std::string& name, const std::string& hint,
                                                              const std::string& text, double atY,
                                                              std::size_t maxBytes) {
  const auto field = gui->add<textfield>({.width = 750,
                                          .height = 70,
                                          .font = face::AndesExtraBold,
                                          .size = 30,
                                          .ink = communityInk,
                                          .ground = false,
                                          .text = text,
                                          .placeholder = L(hint),
                                          .kind = name == "email" ? textfield::kinds::email : textfield::kinds::text,
                                          .maxBytes = maxBytes,
                                          .at = {.x = AS::w50, .y = atY, .id = name}});
  hear<fieldEvent>(field->events(), [this, it = field.get()](const fieldEvent& e) {
    constexpr double aboveKeyboard = 110;
    if (e.phase == fieldEvent::began) slideTo(aboveKeyboard - it->y, 500);
    if (e.phase == fieldEvent::submitted) it->blur();
    if (e.phase == fieldEvent::ended) slideTo(0, 0);
  });
  return field;
}

void dialogSocialRegistration::slideTo(double toY, double delay) {
  moves().cancel(*gui);
  move(*gui, {.y = toY, .time = 300, .delay = delay});
}

void dialogSocialRegistration::addCheckBox(bool ticked) {
  const auto box = gui->add<button>({.defaultFile = socialArt("register/bx_check_hatch"),
                                     .rapidPress = true,
                                     .onRelease = [this] { tick->visible = !tick->visible; },
                                     .at = {.x = 131, .y = 356, .id = "mails"}});
  tick = box->face->add<image>(
      {.file = socialArt("register/icon_reward_earned"), .at = {.x = 4, .y = -5, .visible = ticked}});
  const auto words = gui->add<label>({.text = L("sendEmailCheckBoxText"),
                                      .font = face::Andes,
                                      .size = 20,
                                      .width = 690,
                                      .align = alignment::left,
                                      .ink = communityInk,
                                      .at = {.x = 180, .y = 356}});
  words->anchorX = 0;
}

void dialogSocialRegistration::addPortrait() {
  const auto pick = [this] {
    APP->session.profileReg = {txtEmail->text(), txtUsername->text(), tick->visible};
    txtEmail->blur();
    txtUsername->blur();
    gui->touchable = false;  // it stands in front of the overlay
    APP->showLoad([dialog = id] {
      APP->dialogs->closeDialog(dialog);
      APP->gotoView("vAvatarList");
    });
  };
  const auto frame =
      gui->add<image>({.file = socialArt("register/EggAvatar"), .at = {.x = AS::w50, .y = AS::h80, .id = "portrait"}});
  frame->onTouch([pick](touch& t) {
    if (t.phase == touch::began && !t.again) pick();
    return true;
  });
  addAvatar(*gui, avatarIcon, {frame->x, frame->y}, frame->height() - 32);
}

signUpEntries dialogSocialRegistration::entries() const {
  return {cleanTextInput(txtEmail->text()), cleanTextInput(txtUsername->text()), tick->visible};
}

int dialogSocialRegistration::getCheckBox() const { return tick->visible ? 1 : 0; }

bool dialogSocialRegistration::accepts(const std::string& key) {
  txtEmail->blur();
  txtUsername->blur();
  const std::string error = key == "ok" ? signUpError({txtEmail->text(), txtUsername->text()}) : "";
  if (!error.empty()) openPopup(popups::Ok, {.title = L("whErrRegistrationTitle"), .body = L(error)});
  return error.empty();
}
