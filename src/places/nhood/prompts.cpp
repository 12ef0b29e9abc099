#include "places/nhood/prompts.h"
#include "app/app.h"
#include "app/store.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "data/purse.h"
#include "framework/localizer.h"
#include "items/coindisplay.h"
#include "stage/clock.h"
#include "ui/popups.h"

namespace {

/// Once, however often it was offered.
void pay(int coins, const std::string& mark, const json& value, double delay) {
  if (getLSItem(mark, json()) == value) return;
  bookGift(coins, [&] { setLSItem(mark, value); });
  ringUpGift(coins, delay);
}

void payUpgradeAwards() {
  if (getLSItem("Version140Award", "none") == "give") {
    APP->Version140Award = false;
    pay(B.version140UsReward, "Version140Award", "awarded", 1000);
  }
  if (getLSItem("Version1150Award", "none") != "give") return;
  bookGift(B.version1150UsReward, [] { setLSItem("Version1150Award", "awarded"); });
  openPopup(popups::Ok, {.title = L("awardFor1150UpgradeTitle"), .body = L("awardFor1150UpgradeMessage"), .ok = [] {
                           ringUpGift(B.version1150UsReward, 1000);
                         }});
}

/// For a player who has rated or liked the game.
void offerThanks(const std::string& mark, const std::string& title, const std::string& body, int coins) {
  if (getLSItem(mark, "") != "yes") return;
  openPopup(popups::Ok, {.title = L(title), .body = L(body), .icon = "art/menus/icon_piggy.png", .ok = [=] {
                           pay(coins, mark, "paid", 300);
                         }});
}

}  // namespace

bool offerValentineGift() {
  const auto oldest = APP->manager->getLongestServingEgg();
  const std::tm today = clock::local(clock::wall());
  const int year = today.tm_year + 1900;
  if (!oldest || today.tm_mon != 1 || today.tm_mday != 14 || getLSItem("valentine", year - 1) >= year) return false;
  openPopup(popups::Valentine,
            {.title = fill(L("VALENTINE_GIFT_TITLE"), {oldest->name}),
             .paragraphs = {L("VALENTINE_GIFT_BODY_01"), L("VALENTINE_GIFT_BODY_02"), L("VALENTINE_GIFT_BODY_03"),
                            fill(L("VALENTINE_GIFT_BODY_04"), {N(B.VALENTINE_GIFT_COINS)})},
             .icon = "art/iap/iconcoins.png",
             .ok = [year] { pay(B.VALENTINE_GIFT_COINS, "valentine", year, 300); }});
  return true;
}

void finishOnStart() {
  APP->currentView->after(100, [] { APP->coind->disableHouse().showBank(true); });
  payUpgradeAwards();
  if (inFirstPlay()) return APP->tutorial->lead(*APP->currentView);
  APP->session.user->showCoins(200);
  APP->checkForAndDoEggAnnouncement();
  if (APP->checkForAndDoNotificationMessage() || offerValentineGift()) return;
  if (getLSItem("reviewed", "") != "paid")
    offerThanks("reviewed", "rateDoneTitle", "rateDoneDesc", B.rateUsReward);
  else
    offerThanks("liked", "likeDoneTitle", "likeDoneDesc", B.likeUsReward);
}
