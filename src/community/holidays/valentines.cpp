#include "community/holidays/valentines.h"
#include <fmt/format.h>
#include "app/social.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "community/holidays/onceaday.h"
#include "community/profile.h"
#include "data/booking.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/purse.h"
#include "data/reward.h"
#include "framework/localizer.h"
#include "framework/lvutil.h"
#include "ui/parts/parts.h"
#include "ui/popups.h"

namespace {

using mailboxes = std::map<std::string, std::vector<MailboxGift>>;

mailboxes allMailboxes() {
  mailboxes all;
  json tree = partIn(partIn(ownProfile().more, "pendingGifts"), "valentinesDay");
  recordReader::read(tree, all);
  return all;
}

void keep(mailboxes all) {
  json& pending = ownProfile().more["pendingGifts"];
  if (!pending.is_object()) pending = json::object();
  pending["valentinesDay"] = recordWriter::write(all);
  saveSoon();
  post(evtMailboxChanged{});
}

/// Other players may have put anything into an event: only what the game itself can send is a gift.
std::optional<MailboxGift> giftIn(const json& event) {
  MailboxGift gift{textIn(event, "SU"), 0, textIn(event, "EP1"), textIn(event, "EP2"), event};
  json sent = event.contains("TS") ? event["TS"] : json();
  const auto& list = B.VALENTINE_GIFT_LIST;
  if (!recordReader::read(sent, gift.date) || !APP->manager->home.houseOfType(gift.house) ||
      std::find(list.begin(), list.end(), gift.item) == list.end())
    return {};
  // What can't be written, or is as long as a record, would hold back every save.
  const std::string told = event.dump(-1, ' ', false, json::error_handler_t::replace);
  if (told.size() > 2000) return {};
  gift.event = json::parse(told);
  return gift;
}

bool earnsAward(int sent) { return sent == 1 || sent == 5 || sent == 20 || sent == 50 || sent % 100 == 0; }

void handOver(const std::vector<MailboxGift>& gifts) {
  APP->AT("valentinesreceived");
  book([&] {
    for (auto& gift : gifts) payReward({gift.item}, APP->manager->home.houseOfType(gift.house));
  });
}

}  // namespace

std::string MailboxGift::key() const { return fmt::format("{}#{}#{}#{}", date, house, item, sender); }

void sendValentine(const std::string& receiver, const std::string& houseType, const std::string& item) {
  APP->AT("valentinesgiven");
  APP->social->socialActionSendValentine(receiver, houseType, item);
  auto& me = ownProfile();
  const auto note = [&] {
    me.giftDates[doorOf(receiver, houseType)] = dayNumber();
    ++me.valentinesSent;
  };
  if (!earnsAward(me.valentinesSent + 1)) {
    book(note);
    return;
  }
  bookGift(B.VALENTINE_AWARD_COINS, note);
  openValentinePopup({.title = L("VALENTINE_AWARD_TITLE"),
                      .body = fill(L("VALENTINE_AWARD_BODY"), {N(B.VALENTINE_AWARD_COINS)}),
                      .icon = "art/iap/iconcoins.png",
                      .ok = [] { ringUpGift(B.VALENTINE_AWARD_COINS, 300); }});
}

std::vector<MailboxGift> pendingGifts(const std::string& houseType) { return allMailboxes()[houseType]; }

void receiveGifts(const json& events) {
  if (!events.is_array()) return;
  auto all = allMailboxes();
  for (auto& event : events) {
    const auto gift = giftIn(event);
    if (!gift || APP->session.giftsTakenOut.contains(gift->key())) continue;
    auto& waiting = all[gift->house];
    const bool known = std::any_of(waiting.begin(), waiting.end(), [&](auto& g) { return g.key() == gift->key(); });
    if (known || std::ssize(waiting) >= B.MAX_GIFTS_PER_MAILBOX) continue;
    waiting.push_back(*gift);
    post(evtGiftArrived{*gift});
  }
  keep(std::move(all));
}

void takeOut(const MailboxGift& gift) {
  auto all = allMailboxes();
  std::erase_if(all[gift.house], [&](auto& g) { return g.key() == gift.key(); });
  APP->session.giftsTakenOut.insert(gift.key());
  keep(std::move(all));
}

void redeem(const std::vector<MailboxGift>& gifts) {
  json events = json::array();
  for (auto& gift : gifts) events.push_back(gift.event);
  APP->social->socialActionRemoveEvents(events, [gifts](const json& result) {
    const int code = numberIn(result, "resultcode", kResultDataMissing);
    if (code == kResultFloodProtection) {
      printo("RETRY");
      APP->after(1000, [gifts] { redeem(gifts); });
      return;
    }
    for (auto& gift : gifts) APP->session.giftsTakenOut.erase(gift.key());
    if (code == kResultSuccess) handOver(gifts);
  });
}

void burstHearts(qv2DLayer& layer, point at) {
  for (int i = 0; i < 25; ++i) {
    const point off{1. * anyOf(-5, 5), 1. * anyOf(-10, 2)};
    const point push = (off == point{} ? point{0, -1} : off.normalize()) * (1. * anyOf(300, 575));
    const auto heart = makePart("partheart", {.at = {.x = at.x + off.x, .y = at.y + off.y, .scale = .2},
                                              .timek = 1.5,
                                              .pargs = {.icon = "art/particles/sparkleA1.png"}});
    heart->applyImpulseV({push.x, push.y, 0});
    layer.add(heart);
  }
}

void openValentinePopup(popupArgs a) {
  a.more = {{.name = "background", .filename = "art/menus/popup_valentine.png"}};
  openPopup(popups::Ok, a);
}
