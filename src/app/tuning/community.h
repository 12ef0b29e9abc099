// The community: visits, lists, invitations.
#pragma once
#include "framework/fields.h"

struct communityTuning {
  int wyndholmRefreshRetryDelay = 0;  // seconds until lists that could not be fetched are asked for again
  int maxFriendsCount = 0;
  int maxFoundUsersCount = 0;  // of one page of a search
  int INVITATION_EXPIRY_SECONDS = 0;
  int REFERRAL_INVITED_REWARD = 0;     // coins for a new player who was invited
  int RANDOM_EGG_SCORE_ENCHANTED = 0;  // a random visit opens on the egg with the highest score
  int RANDOM_EGG_SCORE_PURCHASED = 0;
  int RANDOM_EGG_SCORE_PER_PROP = 0;
  int TOP_EGG_LIST_NUM_WARDROBE_ROWS = 0;  // rows out of sight, above and below together, whose eggs are dressed
  int EGG_ICON_MAX_WARDROBE_LAYERS = 0;
  double TOP_EGG_LIST_ICON_FADE_TIME = 0;  // ms
  double TOP_EGG_LIST_ICON_LOAD_TIME = 0;  // ms from dressing one egg to the next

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
  }
};
