#include "seasons/buttoncandybowl.h"
#include "app/social.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "community/holidays/buttonpumpkinpail.h"
#include "community/holidays/onceaday.h"
#include "community/profile.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/modeluser.h"
#include "data/reward.h"
#include "framework/layer.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "framework/qvmath.h"
#include "seasons/dancingeggoverlay.h"
#include "stage/clock.h"
#include "ui/popups.h"
#include "ui/sounds.h"

namespace {

constexpr double leastDance = 800, danceToGift = 200;

void tellOfVisitors() {
  const int count = ownProfile().trickOrTreated;
  const auto told = L(count == 1 ? "CANDY_BOWL_DIALOG_COUNT_SINGULAR" : "CANDY_BOWL_DIALOG_COUNT_PLURAL");
  openPopup(popups::Ok, {.title = L("CANDY_BOWL_DIALOG_TITLE"),
                         .body = L("CANDY_BOWL_DIALOG_BODY1") + "\n\n" + fill(told, {N(count)}),
                         .icon = "art/menus/icon_wyndholm.png"});
}

std::string drawTreat() {
  const auto& treats = B.TRICK_OR_TREAT_GIFT_ITEMS;
  Log::debug("giftTotalWeight = {}", totalWeight(treats));
  const std::size_t drawn = drawByWeight(treats);
  return drawn < treats.size() ? treats[drawn].name : "none";
}

/// Books what a knock has earned, also when the player has walked on. Answers how that is told.
std::function<void()> trickOrTreatCallback(const json& result, const std::string& door, int day) {
  const int code = numberIn(result, "resultcode", kResultDataMissing);
  if (code != kResultSuccess) return [code] { APP->social->openWyndholmResultDialog(code); };
  std::string item;
  book([&] {
    ownProfile().trickOrTreatDates[door] = day;
    item = giftItem();
  });
  return [item] { openGiftDialog(item); };
}

}  // namespace

std::string giftItem() {
  const std::string item = drawTreat();
  payReward({item}, APP->manager->home.houseOfType(APP->session.user->defaultHouse));
  return item;
}

void openGiftDialog(const std::string& item) {
  popupArgs a{.title = L("TRICK_OR_TREAT_GIFT_DIALOG_TITLE"),
              .body = L("TRICK_OR_TREAT_GIFT_DIALOG_BODY"),
              .more = {{.name = "possibleGifts",
                        .type = pieces::image,
                        .layer = 2,
                        .filename = G("TRICK_OR_TREAT_POSSIBLE_GIFTS")}}};
  if (item != "none") a.rewards = {{item}};
  openPopup(popups::OneReward, a);
}

ButtonCandyBowl::ButtonCandyBowl(const Args& a)
    : holidayButton("art/menus/nhood/candy_bowl.png", a.at),
      housename(a.housename),
      gamelayer(a.gamelayer),
      dancingEggs(a.dancingEggs),
      today(dayNumber()) {}

void ButtonCandyBowl::clickCallback() {
  if (disableClicks) return;
  playSound("uibeep");
  if (prompt) prompt->visible = false;
  if (!APP->manager->visit) return tellOfVisitors();
  if (!mayTrickOrTreat()) return;
  if (today > numberIn(ownProfile().trickOrTreatDates, visitedDoor(housename), 0)) return knock();
  openPopup(popups::Ok, {.title = L("TRICK_OR_TREAT_DONE_DIALOG_TITLE"), .body = L("TRICK_OR_TREAT_DONE_DIALOG_BODY")});
}

/// The eggs dance until the door opens.
void ButtonCandyBowl::knock() {
  disableClicks = true;
  throwCandy();
  dancingEggs->raise();
  const auto finish = whileHere([this](double wait) {
    after(wait, [this] { dancingEggs->lower(); });
    after(wait + danceToGift, [this] { disableClicks = false; });
  });
  APP->social->socialActionTrickOrTreat(
      {{"UN", APP->manager->visit->UN}},
      [finish, door = visitedDoor(housename), day = today, until = clock::now() + leastDance](const json& result) {
        const double wait = std::max(0., until - clock::now());
        finish(wait);
        APP->after(wait + danceToGift, trickOrTreatCallback(result, door, day));
      });
}

void ButtonCandyBowl::throwCandy() {
  const point at = ui->toContent({});
  gamelayer->emit({.classes = {"partcandy"},
                   .rate = 10,
                   .duration = 500,
                   .x = at.x,
                   .y = at.y,
                   .forMin = {-200, -100, 0},
                   .forMax = {200, 300, 0},
                   .scale = {.5, .5}});
}
