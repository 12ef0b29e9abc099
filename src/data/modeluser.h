// The player: the purse, the list of the houses, the encyclopedia, what was seen and unlocked, the community profile.
#pragma once
#include "data/modelbase.h"

/// One hatched egg.
struct EncyclopediaEntry {
  std::string instanceid;  // the egg's id
  double timestamp = 0;    // of the hatching
  std::string eggtype, personality, name;
  bool inzoo = false;  // its creature lives in no yard
  std::string house;
  json more = json::object();

  /// Of its creature: "cloudnerdy", "tutorial".
  std::string kind() const { return eggtype == "tutorial" ? eggtype : eggtype + personality; }

  template <class F>
  void fields(F& f) {
    f("instanceid", instanceid);
    f("timestamp", timestamp);
    f("eggtype", eggtype);
    f("personality", personality);
    f("name", name);
    f("inzoo", inzoo);
    f("house", house);
  }
};

struct Encyclopedia {
  std::vector<std::shared_ptr<EncyclopediaEntry>> releasedeggs;  // in the order of their hatching
  std::map<std::string, int> hatchedeggs;                        // the kinds that ever hatched
  json more = json::object();

  std::shared_ptr<EncyclopediaEntry> find(const std::string& egg) const;
  template <class F>
  void fields(F& f) {
    f("releasedeggs", releasedeggs);
    f("hatchedeggs", hatchedeggs);
  }
};

/// What the player is to the community.
struct communityProfile {
  double lastRefresh = 0;
  bool lastRefreshSucceeded = true;
  int serverVersion = 0;
  bool shareRequired = false;   // the houses changed since they were last shared
  std::string userName, email;  // empty while not registered
  int avatarIcon = 1;
  int hearts = 0;
  json friends = json::array();  // {UN, AI, H, D}
  json toplists = json::object(), heartedEggs = json::object();
  int tickets = 5, maximumTickets = 5;
  double nextTicketTime = 0;
  bool travelling = false;             // a ticket is spent, but its visit has not begun
  bool refundPurchasedTicket = false;  // the ticket spent last was one above the maximum
  bool hasReceivedGift = false;
  int nextRandomEggId = -1;  // drawn when the player is first loaded
  json trickOrTreatDates = json::object(), giftDates = json::object();
  int trickOrTreated = 0, valentinesSent = 0;
  json more = json::object();

  template <class F>
  void fields(F& f) {
    f("lastRefresh", lastRefresh);
    f("lastRefreshSucceeded", lastRefreshSucceeded);
    f("serverVersion", serverVersion);
    f("shareRequired", shareRequired);
    f("userName", userName);
    f("email", email);
    f("avatarIcon", avatarIcon);
    f("hearts", hearts);
    f("friends", friends);
    f("toplists", toplists);
    f("heartedEggs", heartedEggs);
    f("tickets", tickets);
    f("maximumTickets", maximumTickets);
    f("nextTicketTime", nextTicketTime);
    f("travelling", travelling);
    f("refundPurchasedTicket", refundPurchasedTicket);
    f("hasReceivedGift", hasReceivedGift);
    f("nextRandomEggId", nextRandomEggId);
    f("trickOrTreatDates", trickOrTreatDates);
    f("giftDates", giftDates);
    f("trickOrTreated", trickOrTreated);
    f("valentinesSent", valentinesSent);
  }
};

class modelUser : public savedModel<modelUser> {
 public:
  struct Args {
    std::string _id;  // empty: a new player
    bool noSave = false;
  };
  explicit modelUser(const Args& a);

  std::vector<std::string> houses;  // their ids; always the player's own, also during a visit
  Encyclopedia encyc;
  std::int64_t coins = 0;
  int totaleggs = 0;  // ever adopted
  std::map<std::string, bool> unlocked;
  int lifePotions = 3, perfectEggMeds = 3, instahatches = 0;
  std::map<std::string, int> itemsUsed, itemPersonalitySeen;
  communityProfile wyndholm;
  json acceptedInvites = json::array(), pendingInvites = json::array();
  double lastGuestListUpdateTime = 0, rewardMeterPercentage = 0;
  int viewedNumAcceptedInvites = 0;
  bool visitedReferralMenu = false;
  int ticklecount = 0;   // tickling games begun at home
  int tickleticket = 0;  // 1 once tickling has earned a gift
  json achievements = json::object(), challenge = json::object();
  std::string eggLaunchCIC;               // the uploaded transfer code
  std::string defaultHouse = "standard";  // the type of the house that gets rewards

  /// Marks of the tutorials and one-time hints: true, "done", "nocontinue" …; null when not set.
  json sess(const std::string& key) const;
  void sess(const std::string& key, json value) { flags[key] = std::move(value); }
  /// The lessons of the first play are over.
  bool playedThrough() const { return sess("tutAll") == "done"; }
  void endFirstPlay();
  void clearSess(const std::string& key);  // nothing in the game calls it

  /// The purse never falls below 0. Returns the new total.
  std::int64_t adjustCoins(std::int64_t change, bool noevent = false);
  std::int64_t setCoins(std::int64_t value);
  void showCoins(double delay = 0);

  void unlockItem(const std::string& id) { unlocked[id] = true; }
  bool isItemUnlocked(const std::string& id) const;  // nothing in the game calls it

  /// The creatures of a house that live in the zoo.
  std::vector<std::shared_ptr<EncyclopediaEntry>> getReleasedCritters(const std::string& house) const;
  void critterReturned(const std::string& egg);
  void critterReleased(const std::string& egg);

  void setShareRequired(bool on) { wyndholm.shareRequired = on; }
  bool isShareRequired() const { return !wyndholm.userName.empty() && wyndholm.shareRequired; }
  int countAcceptedInvites() const;

  // Tickets for visits come back with time, up to a maximum; given ones may exceed it.
  /// False when there is none.
  bool useTicket(std::optional<double> time = {});
  void giveTickets(int n);
  void refreshTickets(double time);
  /// Gives back the one that was spent last.
  void refundTicket();

  template <class F>
  void fields(F& f) {
    commonFields(f);
    f("houses", houses);
    f("encyc", encyc);
    f("coins", coins);
    f("totaleggs", totaleggs);
    f("sess", flags);
    f("unlocked", unlocked);
    f("lifePotions", lifePotions);
    f("perfectEggMeds", perfectEggMeds);
    f("instahatches", instahatches);
    f("itemsUsed", itemsUsed);
    f("itemPersonalitySeen", itemPersonalitySeen);
    f("wyndholm", wyndholm);
    f("acceptedInvites", acceptedInvites);
    f("pendingInvites", pendingInvites);
    f("lastGuestListUpdateTime", lastGuestListUpdateTime);
    f("rewardMeterPercentage", rewardMeterPercentage);
    f("viewedNumAcceptedInvites", viewedNumAcceptedInvites);
    f("visitedReferralMenu", visitedReferralMenu);
    f("ticklecount", ticklecount);
    f("tickleticket", tickleticket);
    f("achievements", achievements);
    f("challenge", challenge);
    f("eggLaunchCIC", eggLaunchCIC);
    f("defaultHouse", defaultHouse);
  }

 protected:
  void upgrade(json& record) override;
  bool onDataLoaded() override;
  void onSave() override;

 private:
  std::map<std::string, json> flags = {{"bank", true}, {"nhood", true}, {"tutorial", true}};
};
