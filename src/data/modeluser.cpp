#include "data/modeluser.h"
#include "app/app.h"
#include "app/events.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/events/records.h"
#include "data/modelhouse.h"
#include "data/seasonkeeper.h"
#include "framework/log.h"
#include "stage/clock.h"

using stage::post;

std::shared_ptr<EncyclopediaEntry> Encyclopedia::find(const std::string& egg) const {
  const auto it = std::find_if(releasedeggs.begin(), releasedeggs.end(), [&](auto& e) { return e->instanceid == egg; });
  return it == releasedeggs.end() ? nullptr : *it;
}

modelUser::modelUser(const Args& a) : savedModel("user", 1018, a._id, a.noSave), coins(B.startUserCoins) {
  wyndholm.nextRandomEggId = static_cast<int>(stage::random().whole(1, 350));
}

void modelUser::upgrade(json& record) {
  int v = 1000;
  if (record.contains("version")) recordReader::read(record["version"], v);
  if (!record.contains("coins")) record["coins"] = B.version140UsReward;
  if (v == version) return;
  Log::info("Upgrading user data from version {} to {}.", v, version);
  json& profile = record["wyndholm"];
  if (v <= 1006 || !profile.is_object()) profile = json::object();
  if (v <= 1014) record["defaultHouse"] = profile.value("giftHouse", json("standard"));
  profile.erase("giftHouse");
  if (v <= 1000) record["coins"] = B.startUserCoins;
  if (v <= 1002) record["updated"] = record["created"] = wallTime();
  // What these versions kept in another form begins anew.
  const auto drop = [&](int upTo, json& from, std::initializer_list<const char*> keys) {
    for (auto key : keys)
      if (v <= upTo) from.erase(key);
  };
  drop(1000, record, {"bank"});
  drop(1001, record, {"totaleggs"});
  drop(1003, record, {"sess"});
  drop(1004, record, {"encyc"});
  drop(1007, record,
       {"acceptedInvites", "pendingInvites", "lastGuestListUpdateTime", "rewardMeterPercentage",
        "viewedNumAcceptedInvites", "visitedReferralMenu"});
  drop(1008, profile, {"maximumTickets"});
  drop(1009, profile, {"trickOrTreatDates", "trickOrTreated"});
  drop(1010, record, {"achievements", "challenge"});
  drop(1012, profile, {"giftDates", "valentinesSent"});
  if (v <= 1011) post(TumbkinSpecial{.detectedFileVersion = 1011});
}

bool modelUser::onDataLoaded() {
  for (auto* text : {&eggLaunchCIC, &wyndholm.userName, &wyndholm.email})
    if (text->size() > 1000) text->clear();  // nobody has typed that, and no screen would come to an end with it
  coins = std::clamp<std::int64_t>(coins, 0, modelHouse::mostCoins);
  wyndholm.nextTicketTime = std::clamp(wyndholm.nextTicketTime, 0., 1e12);
  if (wyndholm.nextRandomEggId < 0) wyndholm.nextRandomEggId = static_cast<int>(stage::random().whole(1, 350));
  if (wyndholm.travelling) {  // the game ended on the way
    refundTicket();
    refreshTickets(wallTime());
  }
  return true;
}

void modelUser::onSave() { updated = std::max(updated, wallTime()); }

void modelUser::endFirstPlay() {
  for (auto lessons : {"gametut", "tutAll", "tutHood1"}) sess(lessons, "done");
}

json modelUser::sess(const std::string& key) const {
  const auto it = flags.find(key);
  return it == flags.end() ? json() : it->second;
}

void modelUser::clearSess(const std::string& key) {
  flags.erase(key);
  save();
}

std::int64_t modelUser::adjustCoins(std::int64_t change, bool noevent) {
  coins = std::max<std::int64_t>(0, coins + change);
  if (!noevent) post(coinupdate{.coins = coins, .delta = change});
  post(evtCoinsUpdated{change, {}});
  return coins;
}

std::int64_t modelUser::setCoins(std::int64_t value) {
  coins = std::max<std::int64_t>(0, value);
  save();
  post(coinupdate{.coins = coins});
  return coins;
}

void modelUser::showCoins(double delay) { post(coinupdate{.coins = coins, .delay = delay}); }

bool modelUser::isItemUnlocked(const std::string& id) const {
  if (const auto it = unlocked.find(id); it != unlocked.end()) return it->second;
  const auto& session = APP->session;
  return id == "tumbkin.egg.phantom" && session.singleEggBuyMode && session.house && seasonKeeper::onDuty &&
         seasonKeeper::onDuty->isHauntingEventActive(*session.house);
}

std::vector<std::shared_ptr<EncyclopediaEntry>> modelUser::getReleasedCritters(const std::string& house) const {
  std::vector<std::shared_ptr<EncyclopediaEntry>> zoo;
  std::copy_if(encyc.releasedeggs.begin(), encyc.releasedeggs.end(), std::back_inserter(zoo),
               [&](auto& e) { return e->inzoo && e->house == house; });
  return zoo;
}

void modelUser::critterReturned(const std::string& egg) {
  if (const auto entry = encyc.find(egg)) entry->inzoo = false;
}

void modelUser::critterReleased(const std::string& egg) {
  if (const auto entry = encyc.find(egg)) entry->inzoo = true;
}

int modelUser::countAcceptedInvites() const {
  return static_cast<int>(std::count_if(acceptedInvites.begin(), acceptedInvites.end(), [](const json& invite) {
    const auto n = invite.is_object() ? invite.value("inviteNum", json()) : json();
    return n.is_number() && n > 0;
  }));
}

void modelUser::refreshTickets(double time) {
  auto& w = wyndholm;
  w.nextTicketTime = std::min(w.nextTicketTime, time + B.ticketRegenTime);  // the clock may have been set back
  if (w.tickets >= w.maximumTickets || time < w.nextTicketTime) return;
  const double due = std::floor((time - w.nextTicketTime) / B.ticketRegenTime) + 1;
  const double back = std::min<double>(due, w.maximumTickets - w.tickets);
  w.tickets += static_cast<int>(back);
  w.nextTicketTime += back * B.ticketRegenTime;
}

bool modelUser::useTicket(std::optional<double> time) {
  saveSoon();
  auto& w = wyndholm;
  const double now = time.value_or(wallTime()), next = now + B.ticketRegenTime;
  if (w.tickets >= w.maximumTickets) {
    w.refundPurchasedTicket = w.tickets > w.maximumTickets;
    w.nextTicketTime = std::max(w.nextTicketTime, next);
    --w.tickets;
    return w.travelling = true;
  }
  refreshTickets(now);
  if (w.tickets == w.maximumTickets) w.nextTicketTime = next;
  if (w.tickets <= 0) return false;
  if (--w.tickets == 0) APP->AT("outoftickets");
  return w.travelling = true;
}

void modelUser::giveTickets(int n) {
  saveSoon();
  refreshTickets(wallTime());
  wyndholm.tickets += n;
  if (wyndholm.tickets < wyndholm.maximumTickets)
    wyndholm.nextTicketTime = std::max(wyndholm.nextTicketTime, wallTime() + B.ticketRegenTime);
}

void modelUser::refundTicket() {
  saveSoon();
  auto& w = wyndholm;
  if (w.tickets < w.maximumTickets || w.refundPurchasedTicket) {
    if (w.tickets + 1 == w.maximumTickets)
      w.nextTicketTime = 0;  // the next refresh brings it back
    else
      ++w.tickets;
  }
  w.travelling = w.refundPurchasedTicket = false;
}
