// The station, at which the player arrives in the community. It first brings everything up to date, behind the train:
// top lists, sign-up, the shared houses. Then its board comes down.
#include "app/app.h"
#include "app/social.h"
#include "app/textbox.h"
#include "app/train.h"
#include "app/tuning.h"
#include "community/holidays/buttonpumpkinpail.h"
#include "community/icons.h"
#include "community/invitations/buttonreferral.h"
#include "community/pieces.h"
#include "community/profile.h"
#include "community/station/signup.h"
#include "community/visits/ticketcounter.h"
#include "community/visits/visiting.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/modeluser.h"
#include "data/seasonkeeper.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "ui/backdrop.h"
#include "ui/popups.h"

namespace {

constexpr double breath = 50;  // between two steps

void toNeighbourhood() { APP->loadView("vNhood"); }

bool refreshDue() {
  const auto& me = ownProfile();
  if (APP->session.profileReg) return false;
  const double age = wallTime() - me.lastRefresh;  // below 0 when the clock was set back
  return me.lastRefresh == 0 || age < 0 ||
         age > (me.lastRefreshSucceeded ? B.wyndholmRefreshDelay : B.wyndholmRefreshRetryDelay);
}

class vSocial : public qvViewBase {
 public:
  explicit vSocial(const viewArgs& a) : qvViewBase(a), art(stationArtOf(APP->session.houseMonth)) {
    APP->manager->leaveVisitMode();
    ui->add<backdrop>({.file = art.background});
    bboard = ui->add<group>({.at = {.y = -AS::height}});
    tickets = ui->add<ticketCounter>({.at = {.x = AS::w50, .y = 584, .alpha = 0}});
    const auto leave = [this] {
      nextStep.cancel();
      APP->AT("leftwyndholm");
      toNeighbourhood();
    };
    const auto back = ui->add<button>(
        {.defaultFile = "art/menus/btn_back_neighborhood.png", .onRelease = leave, .at = {.id = "back"}});
    keepIn(corner::bottomLeft, *back, 10);
  }

 protected:
  void onStart() override {
    checkWyndholmStatus();
    startDone();
  }

 private:
  void checkWyndholmStatus() {
    const auto& me = ownProfile();
    if (APP->session.profileReg) refreshOnEntry = false;
    if (me.userName.empty() && APP->manager->eggs().empty()) return sendAwayForEgg();
    const bool mustAsk = refreshDue() || refreshOnEntry || me.shareRequired;
    if (mustAsk && APP->social->socialActionIsPending()) return checkAgain();  // one that the game made by itself
    if (refreshDue()) return refreshTopLists();
    if (me.serverVersion > kWyndholmClientVersion)
      return APP->social->openWyndholmResultDialog(kResultIncompatibleVersion, toNeighbourhood);
    if (refreshOnEntry) return refreshTopLists();
    if (me.userName.empty()) return signUp();
    if (me.shareRequired) return sendSharedData();
    showBoard();
  }

  void checkAgain() {
    nextStep = after(breath, [this] { checkWyndholmStatus(); });
  }

  void signUp() {
    nextStep = after(300, [this] {
      APP->hideLoad();
      registerUser(whileHere([this] { checkAgain(); }), whileHere([this] { signUp(); }));
    });
  }

  void sendAwayForEgg() {
    after(breath, [] {
      toNeighbourhood();
      openPopup(
          popups::Ok,
          {.title = L("wyndholmNeedEggTitle"), .body = L("wyndholmNeedEggBody"), .icon = "art/menus/eggless.png"});
    });
  }

  /// `take` says whether the answer is a good one.
  void ask(std::function<void(const communityListener&)> send, std::function<bool(int code, const json& data)> take) {
    const auto answered = [take, goOn = whileHere([this] { checkAgain(); })](const json& record) {
      const int code = numberIn(record, "resultcode", kResultDataMissing);
      bool good = false;
      book([&] { good = take(code, partIn(record, "resultdata")); });
      if (good)
        goOn();
      else
        APP->social->openWyndholmResultDialog(code, toNeighbourhood);
    };
    APP->train->startTrainAnim([=] { send(answered); });
  }

  void refreshTopLists() {
    refreshOnEntry = false;
    ask([](auto& answered) { APP->social->socialActionGetTopLists(answered); },
        [](int code, const json& data) {
          auto& me = ownProfile();
          me.lastRefresh = wallTime();
          me.lastRefreshSucceeded = code == kResultSuccess || code == kResultIncompatibleVersion;
          if (me.lastRefreshSucceeded && data.is_object()) takeTopLists(data);
          return me.lastRefreshSucceeded;
        });
  }

  void sendSharedData() {
    const auto send = [](auto& answered) {
      APP->social->socialActionShare({{"UN", ownProfile().userName}, {"AI", ownProfile().avatarIcon}}, answered);
    };
    ask(send, [](int code, const json& data) {
      if (code == kResultSuccess) sendSharedDataCallback(data);
      return code == kResultSuccess;
    });
  }

  void showBoard() {
    buildBoard();
    APP->hideLoad();
    move(*bboard, {.y = 0, .time = 500, .delay = 150, .ease = ease::outQuad, .onComplete = [this] {
                     bboard->touchable = true;
                   }});
    move(*tickets, {.alpha = 1, .time = 500, .delay = 150});
    APP->AT("accessedwyndholm");
  }

  void buildBoard() {
    bboard->touchable = false;
    bboard->add<image>({.file = art.sign, .at = {.x = AS::w50, .y = 262}});
    addPlate({415, 138});
    const place beside{.x = 722, .y = 138};
    if (seasonKeeper::onDuty->isHolidayEventActive("halloween"))
      bboard->add<ButtonPumpkinPail>({.at = beside});
    else
      bboard->add<ButtonReferral>({.at = beside});
    const auto topList = [](int mode) { return [mode] { APP->loadView("vTopUsersList", {.more = visitWish{mode}}); }; };
    addSign("friends", "wyndholmBtnFriends", {300, 277}, [] { APP->loadView("vFriendsList"); });
    addSign("randomegg", "wyndholmBtnRandomEgg", {660, 277}, [] { visitPlayer({kWyndholmVisitModeRandomEgg}); });
    addSign("topusers", "wyndholmBtnTopUsers", {300, 399}, topList(kWyndholmVisitModeTopUser));
    addSign("topeggs", "wyndholmBtnTopEggs", {660, 399}, topList(kWyndholmVisitModeTopEgg));
  }

  void addPlate(point at) {
    const auto& me = ownProfile();
    const auto plate = bboard->add<button>({.defaultFile = art.avatarOverlay,
                                            .onRelease = [] { APP->loadView("vAvatarList"); },
                                            .at = {.x = at.x, .y = at.y, .id = "avatar"}});
    const box b = plate->bounds();
    addAvatar(*plate->face, me.avatarIcon, {b.left + b.height() / 2, 0}, b.height() - 32);
    addName(*plate->face, {me.userName, face::BangoPro, 32, 285, 0, art.ink, {b.left + b.height(), -22}});
    addHearts(*plate->face, me.hearts, {b.left + b.height(), 24}, 32, art.ink);
  }

  void addSign(const std::string& icon, const std::string& words, point at, const std::function<void()>& action) {
    const auto sign = bboard->add<button>({.defaultFile = art.signButton,
                                           .label = L(words),
                                           .fontSize = 32,
                                           .labelColor = art.ink,
                                           .labelXOffset = 42,
                                           .labelYOffset = -3,
                                           .labelWidth = 215,
                                           .onRelease = action,
                                           .at = {.x = at.x, .y = at.y, .id = icon}});
    sign->face->add<image>({.file = socialArt(icon + "_btn"), .at = {.x = -114, .y = -4, .scale = .8}});
  }

  const stationArt art;
  bool refreshOnEntry = ownProfile().userName.empty();
  timer nextStep;
  std::shared_ptr<group> bboard, tickets;
};

const viewEntry vSocialEntry("vSocial", makeView<vSocial>);

}  // namespace
