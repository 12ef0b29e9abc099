// What the player is given or asked on coming back, and what only once.
#include "app/settings.h"
#include "app/store.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/modeluser.h"
#include "data/purse.h"
#include "framework/localizer.h"
#include "game/workings.h"
#include "ui/popups.h"

void Application::awardDialog(const award& a) {
  bookGift(a.reward, [&] {
    if (!a.lsitem.empty()) setLSItem(a.lsitem, a.lsvalue);
  });
  openPopup(popups::Ok,
            {.title = a.title, .body = a.text, .icon = "art/menus/icon_piggy.png", .ok = [coins = a.reward] {
               if (coins > 0) ringUpGift(coins, 800);
             }});
}

void Application::adoptDialog() {
  openPopup(popups::OkCancel, {.title = L("ADOPT_EGG_DIALOG_TITLE"),
                               .body = L("ADOPT_EGG_DIALOG_BODY"),
                               .icon = "art/menus/eggless.png",
                               .ok = [this] { loadView("vAdoption"); }});
}

bool Application::checkForAndDoEggAnnouncement() {
  if (!B.eggLaunchFlag || getLSItem("eggLaunchMessage", 0) != 0) return false;
  session.productAlertDisplayed = true;
  performEggFeature();
  return true;
}

/// Once ever, and one in a run. It counts once it is on screen: until then it may wait behind another popup.
static bool announce(const std::string& lsitem, const popupLayout& (&layout)(), popupArgs a) {
  if (APP->session.productAlertDisplayed) return true;
  if (getLSItem(lsitem, 0) != 0) return false;
  APP->session.productAlertDisplayed = true;
  a.onOpened = [lsitem] { setLSItem(lsitem, 1); };
  openPopup(layout, a);
  return true;
}

bool Application::checkForAndDoNotificationMessage() {
  const auto answer = [](bool wish) { return [wish] { book([wish] { setReminders(wish); }); }; };
  return announce(
      "notificationMessage", popups::OkCancel,
      {.title = L("notifOptMsgTitle"), .body = L("notifOptMsgBody"), .ok = answer(true), .cancel = answer(false)});
}

bool Application::checkForAndDoReferralBlowupMessage() {
  return announce("referralBlowupMessage", popups::Ok,
                  {.title = L("referralBlowupTitle"), .body = L("referralBlowupBody")});
}

bool Application::checkForAndDoOneTimeGift() {
  return announce("oneTimeGift", popups::Ok,
                  {.title = L("ONE_TIME_GIFT_TITLE"),
                   .body = L("ONE_TIME_GIFT_MESSAGE"),
                   .icon = "art/menus/icon_transfer.png",
                   .more = {{.name = "body", .align = alignment::centre}}});
}

void Application::checkForAndDoInstaHatchGift() {
  if (getLSItem("instaHatchGift", 0) != 0) return;
  book([this] {
    setLSItem("instaHatchGift", 1);
    session.user->adjustCoins(B.oneTimeGiftCoins);
    session.user->instahatches += B.oneTimeGiftInstaHatch;
  });
  openPopup(popups::Ok, {.title = L("INSTAHATCH_GIFT_TITLE"),
                         .body = L("INSTAHATCH_GIFT_MESSAGE"),
                         .icon = "art/menus/icon_instahatch.png"});
}

void Application::checkForNotificationConflictMessage(bool wish) {
  if (wish != systemNotificationsEnabled)
    openPopup(popups::Ok, {.title = L("notifConflictTitle"), .body = L("notifConflictMessage")});
}
