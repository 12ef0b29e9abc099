// Where the player lists e-mail addresses and sends the invitations.
#include "app/app.h"
#include "app/social.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "community/icons.h"
#include "community/invitations/invitationwalk.h"
#include "community/invitations/referrals.h"
#include "community/invitations/rewardmeter.h"
#include "community/lists/playergrid.h"
#include "community/pieces.h"
#include "community/profanityfilter.h"
#include "data/modeluser.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "stage/clock.h"
#include "stage/scrollview.h"
#include "stage/shape.h"
#include "stage/textfield.h"
#include "ui/backdrop.h"
#include "ui/button.h"
#include "ui/popups.h"

namespace {

constexpr double TEXT_HEIGHT = 40, SCALE_ICON_TIME = 500, listWidth = 720, listHeight = 190, listMargin = 12;
constexpr std::size_t longestAddress = 254;  // that any mail server takes

class vSendInvite : public qvViewBase {
 public:
  explicit vSendInvite(const viewArgs& a) : qvViewBase(a) {
    ui->add<backdrop>({.file = "art/menus/hatch/bghatch.png"});
    addPaper();
    addRibbon(*ui, "SEND_INVITE_TITLE");
    addLine(L("SEND_INVITE_DESC_1"), 142);
    addLine(fill(L("SEND_INVITE_DESC_2"), {N(B.REFERRAL_INVITEE_REWARD), N(B.REFERRAL_INVITED_REWARD)}), 178);
    addField();
    const auto window = ui->add<group>({.at = {.x = AS::w50, .y = 392}});
    window->setMask({.file = referralArt("mask_send_invite")});
    list = window->add<scrollview>(
        {.width = listWidth, .height = listHeight, .at = {.x = -listWidth / 2, .y = -listHeight / 2}});
    ui->add<button>({.defaultFile = "art/menus/btn_ok.png",
                     .onRelease = [this] { sendConfirmClick(); },
                     .at = {.x = AS::w50, .y = 566, .id = "send"}});
    keepIn(corner::topLeft,
           *ui->add<button>(
               {.defaultFile = "art/menus/btn_back.png", .onRelease = [this] { leave(); }, .at = {.id = "back"}}),
           10);
  }

 protected:
  void onStart() override {
    APP->hideLoad();
    startDone();
  }
  void onDestroy() override {
    if (walk) walk->destroy();
    qvViewBase::onDestroy();
  }

 private:
  struct row {
    std::string address;
    std::shared_ptr<group> shown;
    bool leaving = false;
  };

  void addPaper() {
    ui->add<rectangle>(
        {.width = 840,
         .height = 384,
         .corner = 30,
         .look = {.fill = color{1, .992f, .965f, .92f}, .stroke = color{.541f, .353f, .227f}, .strokeWidth = 5},
         .at = {.x = AS::w50, .y = 302}});
  }

  void addLine(const std::string& text, double atY) {
    ui->add<formattedText>({.text = text, .fontSize = 26, .fontColor = communityInk, .at = {.x = AS::w50, .y = atY}})
        ->fitInto(770, 0);
  }

  void addField() {
    const auto plate = ui->add<image>(
        {.file = socialArt("register/register_textfield copy"), .at = {.x = 430, .y = 250, .xScale = .86}});
    field = ui->add<textfield>({.width = .9 * plate->boundsInParent().width(),
                                .height = 70,
                                .font = face::AndesExtraBold,
                                .size = 30,
                                .ink = communityInk,
                                .ground = false,
                                .placeholder = L("SEND_INVITE_SAMPLE_EMAIL"),
                                .kind = textfield::kinds::email,
                                .maxBytes = longestAddress,
                                .at = {.x = plate->x, .y = plate->y, .id = "email"}});
    hear<fieldEvent>(field->events(), [this](const fieldEvent& e) {
      if (e.phase == fieldEvent::submitted) inviteFriendClick();
    });
    ui->add<button>({.defaultFile = socialArt("add_friend"),
                     .onRelease = [this] { inviteFriendClick(); },
                     .at = {.x = 815, .y = plate->y, .scale = .85, .id = "add"}});
  }

  void inviteFriendClick() {
    std::string address = field->text();
    const bool valid = isValidEmail(address);
    std::erase_if(address, [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); });
    field->blur();
    if (address.empty()) return;
    const auto same = [&](const std::string& listed) { return lowered(listed) == lowered(address); };
    if (valid && std::ranges::none_of(emailList(), same)) return addRow(address);
    openPopup(popups::Ok, {.title = L("SEND_INVITE_INVALID_EMAIL_TITLE"),
                           .body = L(valid ? "SEND_INVITE_ALREADY_IN_LIST_BODY" : "SEND_INVITE_INVALID_EMAIL_BODY")});
  }

  void addRow(const std::string& address) {
    const auto shown = list->content()->add<group>({});
    const auto remove = shown->add<button>({.width = 60,
                                            .height = TEXT_HEIGHT,
                                            .onRelease = [this, it = shown.get()] { removeFriendClick(*it); },
                                            .at = {.x = 30, .id = "remove" + std::to_string(rows.size() + 1)}});
    remove->face->add<image>({.file = socialArt("btn_remove"), .at = {.scale = .3}});
    const auto text = shown->add<label>(
        {.text = truncated(address, face::Andes, 24, 600), .font = face::Andes, .ink = communityInk, .at = {.x = 62}});
    text->anchorX = 0;
    rows.push_back({address, shown});
    stackRows();
    list->scrollTo(std::max(0., list->scrollHeight() - listHeight), 200);
    field->write("");
  }

  void removeFriendClick(group& shown) {
    const auto isIt = [it = &shown](const row& r) { return r.shown.get() == it; };
    if (std::exchange(std::ranges::find_if(rows, isIt)->leaving, true)) return;
    move(*shown.children().front(), {.scale = .01, .time = SCALE_ICON_TIME});
    move(shown, {.alpha = 0, .time = SCALE_ICON_TIME, .onComplete = [this, isIt, &shown] {
                   shown.destroy();
                   std::erase_if(rows, isIt);
                   stackRows();
                 }});
  }

  void stackRows() {
    double top = listMargin;
    for (auto& r : rows) {
      r.shown->y = top + TEXT_HEIGHT / 2;
      top += TEXT_HEIGHT;
    }
    list->setScrollHeight(top + listMargin);
  }

  /// Without those that are fading out.
  std::vector<std::string> emailList() const {
    std::vector<std::string> all;
    for (auto& r : rows)
      if (!r.leaving) all.push_back(r.address);
    return all;
  }

  void sendConfirmClick() {
    field->blur();
    const auto addresses = emailList();
    if (addresses.empty()) {
      openPopup(popups::Ok, {.title = L("SEND_INVITE_NO_EMAILS_TITLE"), .body = L("SEND_INVITE_NO_EMAILS_BODY")});
      return;
    }
    const auto now = clock::wall();
    APP->social->socialActionInvite(
        {{"UN", ownProfile().userName}, {"INVITED", addresses}, {"EXPIRY", B.INVITATION_EXPIRY_SECONDS}, {"D", now}},
        whileHere([this, now](const json& result) { inviteCallback(result, static_cast<double>(now)); }));
    APP->showLoad();
  }

  void inviteCallback(const json& result, double inviteTime) {
    APP->hideLoad();
    const int code = numberIn(result, "resultcode", kResultDataMissing);
    if (code != kResultSuccess && code != kResultIncompatibleVersion)
      return APP->social->openWyndholmResultDialog(code, [] { APP->loadView("vNhood"); });
    if (const json& answers = partIn(result, "resultdata"); answers.is_array()) {
      takeInviteReply(answers, inviteTime);
      walk = make<invitationWalk>({answers, inviteTime});
    }
    APP->AT("invitessent", {{"count", emailList().size()}, {"inviter", ownProfile().userName}});
    list->content()->clear();
    rows.clear();
    stackRows();
  }

  void leave() {
    field->blur();
    if (emailList().empty()) return APP->loadView("PREV");
    openPopup(popups::OkCancel, {.body = L("SEND_INVITE_BACK_CONFIRM"), .ok = [] { APP->loadView("PREV"); }});
  }

  std::shared_ptr<textfield> field;
  std::shared_ptr<scrollview> list;
  std::vector<row> rows;
  std::shared_ptr<invitationWalk> walk;
};

const viewEntry vSendInviteEntry("vSendInvite", makeView<vSendInvite>);

}  // namespace
