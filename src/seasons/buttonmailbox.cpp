#include "seasons/buttonmailbox.h"
#include "app/social.h"
#include "app/store.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "community/holidays/dialogmailbox.h"
#include "community/holidays/dialogselectgift.h"
#include "community/holidays/onceaday.h"
#include "community/profanityfilter.h"
#include "community/profile.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "framework/lvutil.h"
#include "stage/clock.h"
#include "ui/addondialog.h"
#include "ui/sounds.h"

namespace {

constexpr const char* lastTapped = "valentinesDay";  // in the session store
std::string thisYear() { return clock::format("%y", clock::wall()); }

int codeOf(const json& result) { return numberIn(result, "resultcode", kResultFloodProtection); }
int countOf(const json& result) { return numberIn(partIn(result, "resultdata"), "count", 0); }

}  // namespace

ButtonMailbox::ButtonMailbox(const Args& a)
    : holidayButton("art/menus/nhood/mailbox_valentine.png", a.at), housename(a.housename), gamelayer(a.gamelayer) {
  std::swap(ui->id, icon->id);  // the middle of box and bubble is thin air
  addBubble();
  if (!APP->session.visiting) scheduleRecount(B.VALENTINE_GIFT_COUNT_TIME);
}

void ButtonMailbox::addBubble() {
  speechbubble = ui->add<image>({.file = "art/menus/npc_state_alert_valentine.png"});
  speechbubble->y = -(icon->height() + speechbubble->height()) / 2;
  move(*speechbubble, {.y = -110, .time = 3000, .ease = ease::sway, .repeats = 0, .by = true});
  showBubble();
  hear<evtMailboxChanged>([this] { showBubble(); });
}

void ButtonMailbox::showBubble() {
  speechbubble->visible =
      !APP->session.visiting && (getLSItem(lastTapped, "") != thisYear() || !pendingGifts(housename).empty());
}

std::function<void()> ButtonMailbox::hearts() {
  return whileHere([this] { after(50, [this] { burstHearts(*gamelayer, ui->toContent({})); }); });
}

void ButtonMailbox::clickCallback() {
  playSound("uibeep");
  book([] { setLSItem(lastTapped, thisYear()); });
  post(evtMailboxChanged{});
  if (APP->session.visiting) return offerGift();
  APP->dialogs->open<dialogMailbox>({.housename = housename, .onEmptied = hearts()});
}

// At another player's house

void ButtonMailbox::offerGift() {
  const int last = numberIn(ownProfile().giftDates, visitedDoor(housename), 0);
  printo("today = {}, last gift = {}", dayNumber(), last);
  if (dayNumber() <= last)
    return openValentinePopup({.title = L("VALENTINE_DONE_TITLE"), .body = L("VALENTINE_DONE_BODY")});
  const auto counted = whileHere([this](const json& result) { getWyndholmCountCallback(result); });
  APP->showLoad([counted, owner = APP->manager->visit->UN, house = housename] {
    APP->social->socialActionGetValentinesCount(
        owner, house, [counted](const json& result) { APP->hideLoad([=] { counted(result); }); });
  });
}

void ButtonMailbox::getWyndholmCountCallback(const json& result) {
  if (codeOf(result) != kResultSuccess || !APP->manager->visit) return;
  if (countOf(result) >= B.MAX_GIFTS_PER_MAILBOX)
    return openValentinePopup(
        {.title = L("MAILBOX_FULL_TITLE"),
         .body = fill(L("MAILBOX_FULL_BODY"), {escapeMarkup(censorWord(APP->manager->visit->UN))})});
  APP->dialogs->open<dialogSelectGift>({.receiver = APP->manager->visit->UN,
                                        .housename = housename,
                                        .gifts = B.VALENTINE_GIFT_LIST,
                                        .onSent = hearts()});
}

// At home

void ButtonMailbox::scheduleRecount(double period) {
  if (ownProfile().userName.empty()) return;
  const double wait = std::clamp(APP->session.lastGiftRecount[housename] + period - wallTime(), 0., period);
  printo("recount for {} scheduled in {}s", housename, wait);
  recountTimer.cancel();
  recountTimer = after(std::max(1., wait * 1000), [this] {
    APP->social->socialActionGetValentinesCount(
        ownProfile().userName, housename, whileHere([this](const json& result) { getLocalCountCallback(result); }));
  });
}

void ButtonMailbox::countAgainIn(double period) {
  APP->session.lastGiftRecount[housename] = wallTime();
  scheduleRecount(period);
}

void ButtonMailbox::getLocalCountCallback(const json& result) {
  if (codeOf(result) == kResultFloodProtection) return countAgainIn(5. + stage::random().whole(1, 10));
  if (codeOf(result) != kResultSuccess) return;
  if (countOf(result) != std::ssize(pendingGifts(housename))) return askForList();
  countAgainIn(B.VALENTINE_GIFT_COUNT_TIME);
}

void ButtonMailbox::askForList() {
  APP->social->socialActionGetValentinesGiftList(
      ownProfile().userName, housename, whileHere([this](const json& result) { getGiftListCallback(result); }));
}

void ButtonMailbox::getGiftListCallback(const json& result) {
  if (codeOf(result) == kResultFloodProtection) after(1000, [this] { askForList(); });
  if (codeOf(result) != kResultSuccess) return;
  receiveGifts(partIn(result, "resultdata"));
  countAgainIn(B.VALENTINE_GIFT_COUNT_TIME);
}
