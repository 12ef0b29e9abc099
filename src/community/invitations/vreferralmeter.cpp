// Where the player follows the invitations: it asks the community who has accepted, and the meter rewards that.
#include "app/social.h"
#include "app/textbox.h"
#include "app/wyndholm.h"
#include "community/invitations/referrals.h"
#include "community/invitations/rewardmeter.h"
#include "community/invitations/vtownsquare.h"
#include "community/pieces.h"
#include "community/profile.h"
#include "data/booking.h"
#include "data/modeluser.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "items/coindisplay.h"
#include "stage/stage.h"
#include "ui/button.h"
#include "ui/popups.h"
#include "ui/sounds.h"

namespace {

class vReferralMeter : public vTownSquare {
 public:
  explicit vReferralMeter(const viewArgs& a) : vTownSquare(a, {.title = "REFERRAL_METER_VIEW_TITLE"}) {
    APP->coind->hideHouse().hideBank();
    meter = middle->add<RewardMeter>({.at = {.x = AS::w50, .y = .43 * AS::height}});
    storyText = addStory(*middle, "REFERRAL_METER_STORY_TEXT", 24, {285, 420, 825, 610});
    storyText->alpha = 0;

    slider = ui->add<group>({});
    bguest = slider->add<button>(
        {.defaultFile = referralArt("bguest"), .onRelease = [this] { openGuestList(); }, .at = {.id = "guests"}});
    sticker = bguest->face->add<image>(
        {.file = "art/menus/nav_badge.png",
         .at = {.x = .3 * bguest->width(), .y = -.35 * bguest->height(), .visible = false, .id = "news"}});
    followWindow(*this, [this](const box&) { placeGuestButton(); });
    if (slidesIn()) meter->x = meterOutside(), slider->x = buttonOutside;
    refreshGuestList();
  }

  void update() override {
    vTownSquare::update();
    sticker->visible = acceptedCount() != APP->session.user->viewedNumAcceptedInvites;
    if (!meter->isAnimating() && std::exchange(startStoryTextFade, false)) move(*storyText, {.alpha = 1, .time = 500});
  }

 protected:
  void onStart() override {
    APP->hideLoad(whileHere([this] { startTransitionIn(); }), 100);
    startDone();
  }
  void goBack() override { APP->loadView("PREV"); }

 private:
  static constexpr double buttonOutside = 140;
  double meterOutside() const { return AS::screen().left - meter->width() / 2; }
  bool slidesIn() const { return fromView == "guestlist"; }

  void placeGuestButton() {
    bguest->x = AS::screen().right - 10 - binvite->width() / 2;
    bguest->y = AS::height - 20 - binvite->height() / 2;
  }

  /// What comes back is booked also when the player has gone on.
  void refreshGuestList() {
    startStoryTextFade = !guestListIsDue();
    if (startStoryTextFade) return;
    json addresses = json::array();
    for (auto& one : pendingInvites()) addresses.push_back(one.email);
    const auto tellStory = whileHere([this] { startStoryTextFade = true; });
    const auto updateGuestListCallback = [tellStory](const json& result) {
      const json& rows = partIn(result, "resultdata");
      const int code = numberIn(result, "resultcode", kResultDataMissing);
      if (code == kResultSuccess && rows.is_array() && !takeGuestList(rows)) tellStory();
    };
    APP->social->socialActionUpdateGuestList({{"UN", ownProfile().userName}, {"INVITED", addresses}},
                                             updateGuestListCallback);
  }

  void startTransitionIn() {
    if (slidesIn()) playSound("swoosh3");
    move(*slider, {.x = 0, .time = TRANSITION_TIME});
    move(*meter, {.x = AS::w50, .time = TRANSITION_TIME, .onComplete = [this] { onTransitionInDone(); }});
  }

  void onTransitionInDone() {
    meter->onTransitionInDone();
    if (std::exchange(APP->session.user->visitedReferralMenu, true)) return;
    saveSoon();
    openPopup(popups::Ok,
              {.title = L("REFERRAL_FIRST_VISIT_DIALOG_TITLE"), .body = L("REFERRAL_FIRST_VISIT_DIALOG_TEXT")});
  }

  void openGuestList() {
    playSound("swoosh2");
    ui->touchable = false;
    move(*slider, {.x = buttonOutside, .time = TRANSITION_TIME});
    move(*meter, {.x = meterOutside(), .time = TRANSITION_TIME, .onComplete = [] { APP->loadView("vGuestList"); }});
  }

  std::shared_ptr<RewardMeter> meter;
  std::shared_ptr<group> slider;  // carries the button out of the window
  std::shared_ptr<button> bguest;
  std::shared_ptr<node> storyText, sticker;
  bool startStoryTextFade = false;
};

const viewEntry vReferralMeterEntry("vReferralMeter", makeView<vReferralMeter>);

}  // namespace
