#include "community/visits/buttonticklegift.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "community/pieces.h"
#include "community/profanityfilter.h"
#include "community/profile.h"
#include "community/visits/visiting.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/events/records.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/reward.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "framework/qvmath.h"
#include "stage/clock.h"
#include "ui/popups.h"
#include "ui/sounds.h"

namespace {

constexpr int firstGameWithTicket = 3;

/// Answers the coins as the house has counted them.
int give(const tickleGift& gift, int basket) {
  const auto house = APP->manager->home.houseOfType(APP->session.user->defaultHouse);
  if (!house) return gift.coins;
  const auto before = house->coins;
  const auto paid = house->adjustCoins({.coins = gift.coins, .basketId = basket, .noevent = true}) - before;
  payReward({gift.item}, house);
  return static_cast<int>(paid);
}

}  // namespace

tickleGift drawVisitingGift() {
  const auto& coins = B.visitingGiftCoinWeights;
  const auto& items = B.visitingGiftItems;
  tickleGift gift{.coins = coins.at(drawByWeight(coins)).amount, .giftBoxType = "normal"};
  Log::debug("giftTotalWeight = {}", totalWeight(items));
  const std::size_t chosen = drawByWeight(items);
  gift.item = items.at(chosen).name;
  for (std::size_t row = 0; row <= chosen; ++row)
    if (!items[row].personality.empty()) gift.giftBoxType = items[row].personality;
  return gift;
}

ButtonTickleGift::ButtonTickleGift(const Args& a)
    : qvButtonBase({.at = {.parent = a.parent, .x = AS::w50, .y = AS::h50, .visible = false, .id = "tickleGift"}}),
      args(a),
      visiting(APP->session.visiting),
      gift(visiting ? drawVisitingGift() : tickleGift{}) {
  if (visiting)
    ui->add<image>({.file = B.visitingGiftIcons.at(gift.giftBoxType)});
  else
    ticket = ui->add<sprite>(
        {.file = socialArt("ticketsolo_spritesheet"),
         .sequences = {{.name = "clicked", .frames = {1, 2, 3, 4, 5, 6, 7, 8}, .time = 333, .loops = 1}}});
  if (const int* stored = stateInVisit())
    giftState = *stored == kTickleGiftStateAnimating ? kTickleGiftStateGifted : static_cast<tickleGiftState>(*stored);
  // From the egg itself: a visitor has no meters that would tell.
  hear<evtEggAttribute>([this](const evtEggAttribute& e) {
    if (e.egg == args.egg && e.stat == eggstat::mood && e.delta > 0 && args.playing()) count(e.delta);
  });
}

/// None at home, and when the journey has gone on to another player.
int* ButtonTickleGift::stateInVisit() const {
  auto& visit = APP->manager->visit;
  if (!visit || APP->manager->getEgg(args.egg->_id) != args.egg) return nullptr;
  return &visit->tickleGiftState[args.house->housetype].at(static_cast<std::size_t>(args.egg->slot - 1));
}

void ButtonTickleGift::setState(tickleGiftState to) {
  giftState = to;
  if (int* stored = stateInVisit()) *stored = to;
}

void ButtonTickleGift::update() {
  const bool playing = args.playing();
  if (!std::exchange(tickleactive, playing) && playing) beginGame();
  qvButtonBase::update();
}

void ButtonTickleGift::beginGame() {
  if (visiting) {
    giftNow = true;
    return;
  }
  auto& user = *APP->session.user;
  ++user.ticklecount;
  const bool sure = user.tickleticket == 0 && user.ticklecount >= firstGameWithTicket;
  giftNow = sure || stage::random().chance(B.tickleTicketRewardChance);
  Log::debug("self.giftNow set to {}", giftNow);
}

void ButtonTickleGift::count(double mood) {
  auto& user = *APP->session.user;
  if (giftState != kTickleGiftStateNotGifted || (!visiting && user.ticklecount < firstGameWithTicket)) return;
  tickleValue += mood;
  if (!giftNow || tickleValue < B.visitingGiftTickleThreshold) return;
  Log::debug("Time to give a gift for tickling!");
  user.tickleticket = 1;
  setState(kTickleGiftStateAnimating);
  fly(0);
  show();
  tween({.time = B.visitingGiftAnimDuration,
         .step = [this](double share) { fly(share); },
         .onComplete = [this] { setState(kTickleGiftStateGifted); }});
}

void ButtonTickleGift::fly(double share) {
  const double way = args.xDest - AS::w50, fromPeak = way * share - std::copysign(100, way);
  setLoc(AS::w50 + way * share, AS::h50 + .01 * fromPeak * fromPeak - 170);
}

bool ButtonTickleGift::onClick(touch& t) {
  if (t.phase != touch::began) return false;
  if (ownProfile().userName.empty()) {
    playSound("cork");
    const std::string name = visiting ? censorWord(args.egg->name) : args.egg->name;
    openPopup(popups::OkCancel, {.title = L("TICKET_REWARD_REGISTER_TITLE"),
                                 .body = fill(L("TICKET_REWARD_REGISTER_BODY"), {escapeMarkup(name)}),
                                 .icon = "art/menus/icon_wyndholm.png",
                                 .ok = [] { rideTo("vSocial"); }});
  } else if (giftState == kTickleGiftStateGifted) {
    setState(kTickleGiftStateOpened);
    if (visiting)
      openBox();
    else
      openTicket();
  }
  return true;
}

void ButtonTickleGift::openBox() {
  std::vector<popupReward> rewards;
  book([&] {
    ownProfile().hasReceivedGift = true;
    rewards.push_back({"coins", give(gift, args.egg->slot)});
  });
  if (gift.item != "none") rewards.push_back({gift.item});
  playSound("uibeep");
  hide();
  const auto told =
      openPopup(rewards.size() == 1 ? popups::OneReward() : popups::TwoReward(),
                {.title = L("wyndholmTickleGiftTitle"), .body = L("wyndholmTickleGiftBody"), .rewards = rewards});
  told->add<image>({.file = G("TICKLE_REWARD_POSSIBLE_GIFTS")})->touchable = false;
}

/// When it has faded it can be earned again.
void ButtonTickleGift::openTicket() {
  book([] { APP->session.user->giveTickets(1); });
  playSound("yeah1");
  args.actor->setMood("happy2").setMood("default", 1000);
  ticket->play("clicked");
  floatText();
  move(*ticket, {.alpha = 0, .time = 1000, .onComplete = [this] {
                   hide();
                   ticket->alpha = 1;
                   ticket->setFrame(1);
                   tickleValue = 0;
                   setState(kTickleGiftStateNotGifted);
                 }});
}

void ButtonTickleGift::floatText() {
  const auto text = args.parent->add<formattedText>({.text = "{" + L("TICKET_REWARD_FLOAT_TEXT") + "}",
                                                     .font = face::AndesExtraBold,
                                                     .fontSize = 30,
                                                     .fontColor = {1, 1, 1},
                                                     .strokeColor = {.243f, .192f, .467f},
                                                     .strokeWidth = 3,
                                                     .at = {.x = x, .y = y - ticket->height() / 2 - 15}});
  move(*text, {.alpha = 0, .time = 1200, .delay = 400});
  move(*text, {.y = -100, .time = 1800, .delay = 200, .by = true, .onComplete = [text] { text->destroy(); }});
}
