// The community: visits, lists, invitations.
#pragma once
#include "framework/fields.h"

/// What so many accepted invitations bring. Every player has all eggs and houses on offer, so a `reward` of that kind
/// is paid as its `altCoins`.
struct rewardTier {
  int invites = 0, coins = 0;
  std::string reward;
  int altCoins = 0;

  int pays() const { return reward.empty() ? coins : altCoins; }
  template <class F>
  void fields(F& f) {
    f("invites", invites);
    f.maybe("coins", coins);
    f.maybe("reward", reward);
    f.maybe("altCoins", altCoins);
  }
};

struct visitingGiftCoins {
  int weight = 0, amount = 0;

  template <class F>
  void fields(F& f) {
    f("weight", weight);
    f("amount", amount);
  }
};

struct visitingGiftItem {
  std::string name;  // an item, "ticket" or "none"
  int weight = 0;
  std::string personality;  // the paper of the box, from this row on

  template <class F>
  void fields(F& f) {
    f("name", name);
    f("weight", weight);
    f.maybe("personality", personality);
  }
};

struct communityTuning {
  int wyndholmRefreshRetryDelay = 0;  // seconds until lists that could not be fetched are asked for again
  int maxFriendsCount = 0;
  int maxFoundUsersCount = 0;  // of one page of a search
  int INVITATION_EXPIRY_SECONDS = 0;
  int REFERRAL_INVITED_REWARD = 0;     // coins for a new player who was invited
  int RANDOM_EGG_SCORE_ENCHANTED = 0;  // points of a castle's egg; a random visit opens on the egg with the most
  int RANDOM_EGG_SCORE_PURCHASED = 0;
  int RANDOM_EGG_SCORE_PER_PROP = 0;
  int TOP_EGG_LIST_NUM_WARDROBE_ROWS = 0;  // rows out of sight, above and below together, whose eggs are dressed
  int EGG_ICON_MAX_WARDROBE_LAYERS = 0;
  double TOP_EGG_LIST_ICON_FADE_TIME = 0;  // ms
  double TOP_EGG_LIST_ICON_LOAD_TIME = 0;  // ms from dressing one egg to the next

  int REFERRAL_INVITEE_REWARD = 0;  // coins for the player who has invited
  int GUEST_LIST_UPDATE_SECONDS = 0;
  int REFERRAL_DIALOG_MAX_USERS = 0;                        // there is room for six
  std::vector<rewardTier> REWARD_TIERS;                     // by rising invites, two at least
  std::map<std::string, std::string> REWARD_UNLOCKED_TEXT;  // by invites; "0" is for each single one
  std::map<std::string, std::string> REWARD_ALTERNATE_NAMES;
  std::vector<visitingGiftCoins> visitingGiftCoinWeights;
  std::vector<visitingGiftItem> visitingGiftItems;
  std::map<std::string, std::string> visitingGiftIcons;
  double visitingGiftTickleThreshold = 0;  // mood that tickling must give before the gift comes: some four laughs
  double visitingGiftAnimDuration = 0;     // ms
  double tickleTicketRewardChance = 0;     // that a tickling game at home earns a ticket, after the first

  template <class F>
  void fields(F& f) {
    f("wyndholmRefreshRetryDelay", wyndholmRefreshRetryDelay);
    f("maxFriendsCount", maxFriendsCount);
    f("maxFoundUsersCount", maxFoundUsersCount);
    f("INVITATION_EXPIRY_SECONDS", INVITATION_EXPIRY_SECONDS);
    f("REFERRAL_INVITED_REWARD", REFERRAL_INVITED_REWARD);
    f("RANDOM_EGG_SCORE_ENCHANTED", RANDOM_EGG_SCORE_ENCHANTED);
    f("RANDOM_EGG_SCORE_PURCHASED", RANDOM_EGG_SCORE_PURCHASED);
    f("RANDOM_EGG_SCORE_PER_PROP", RANDOM_EGG_SCORE_PER_PROP);
    f("TOP_EGG_LIST_NUM_WARDROBE_ROWS", TOP_EGG_LIST_NUM_WARDROBE_ROWS);
    f("EGG_ICON_MAX_WARDROBE_LAYERS", EGG_ICON_MAX_WARDROBE_LAYERS);
    f("TOP_EGG_LIST_ICON_FADE_TIME", TOP_EGG_LIST_ICON_FADE_TIME);
    f("TOP_EGG_LIST_ICON_LOAD_TIME", TOP_EGG_LIST_ICON_LOAD_TIME);
    f("REFERRAL_INVITEE_REWARD", REFERRAL_INVITEE_REWARD);
    f("GUEST_LIST_UPDATE_SECONDS", GUEST_LIST_UPDATE_SECONDS);
    f("REFERRAL_DIALOG_MAX_USERS", REFERRAL_DIALOG_MAX_USERS);
    f("REWARD_TIERS", REWARD_TIERS);
    f("REWARD_UNLOCKED_TEXT", REWARD_UNLOCKED_TEXT);
    f("REWARD_ALTERNATE_NAMES", REWARD_ALTERNATE_NAMES);
    f("visitingGiftCoinWeights", visitingGiftCoinWeights);
    f("visitingGiftItems", visitingGiftItems);
    f("visitingGiftIcons", visitingGiftIcons);
    f("visitingGiftTickleThreshold", visitingGiftTickleThreshold);
    f("visitingGiftAnimDuration", visitingGiftAnimDuration);
    f("tickleTicketRewardChance", tickleTicketRewardChance);
  }
};
