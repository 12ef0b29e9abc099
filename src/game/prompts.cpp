// What the player is given or asked on coming back, and what only once.
#include <fmt/format.h>
#include "app/store.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/modeluser.h"
#include "data/purse.h"
#include "framework/localizer.h"
#include "game/workings.h"
#include "stage/clock.h"
#include "ui/popups.h"

bool Application::checkForComeBackAward() {
  session.timeAway = clock::wallExact() - manager->lastupdatetime;
  const json tutorial = session.user ? session.user->sess("tutAll") : json("notdone");
  if (!tutorial.is_null() && tutorial != "done") return false;

  const std::pair<std::string, int> rewards[] = {
      {"3", B.notifComeBack3Reward}, {"2", B.notifComeBack2Reward}, {"1", B.notifComeBack1Reward}};
  for (auto& [number, reward] : rewards) {
    const double due = getLSItem<double>("comeBack" + number, 0);
    if (due <= 0 || due >= wallTime()) continue;
    awardDialog({.title = L("notifComBackTitle"),
                 .text = fill(L("notifComeBack" + number + "GameMessage"), {N(reward)}),
                 .reward = reward,
                 .lsitem = "comeBack" + number,
                 .lsvalue = -1});
    return true;
  }
  return false;
}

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
  setLSItem("eggLaunchMessage", 1);
  session.productAlertDisplayed = true;
  performEggFeature();
  return true;
}

bool Application::announce(const std::string& lsitem, const std::function<void()>& tell) {
  if (session.productAlertDisplayed) return true;
  if (getLSItem(lsitem, 0) != 0) return false;
  setLSItem(lsitem, 1);
  session.productAlertDisplayed = true;
  tell();
  return true;
}

bool Application::checkForAndDoNotificationMessage() {
  return announce("notificationMessage", [] {
    openPopup(popups::OkCancel, {.title = L("notifOptMsgTitle"),
                                 .body = L("notifOptMsgBody"),
                                 .ok = [] { setLSItem("notifications", 1); },
                                 .cancel = [] { setLSItem("notifications", 0); }});
  });
}

bool Application::checkForAndDoReferralBlowupMessage() {
  return announce("referralBlowupMessage",
                  [] { openPopup(popups::Ok, {.title = L("referralBlowupTitle"), .body = L("referralBlowupBody")}); });
}

bool Application::checkForAndDoOneTimeGift() {
  return announce("oneTimeGift", [] {
    openPopup(popups::Ok, {.title = L("ONE_TIME_GIFT_TITLE"),
                           .body = L("ONE_TIME_GIFT_MESSAGE"),
                           .icon = "art/menus/icon_transfer.png",
                           .more = {{.name = "body", .align = alignment::centre}}});
  });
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
