// Holidays and hauntings.
#pragma once
#include "framework/fields.h"

struct seasonsTuning {
  struct treat {
    std::string name;  // an item, or "none"
    int weight = 0;
    template <class F>
    void fields(F& f) {
      f("name", name);
      f("weight", weight);
    }
  };
  std::vector<treat> TRICK_OR_TREAT_GIFT_ITEMS;

  std::vector<std::string> VALENTINE_GIFT_LIST;  // six items at most
  int VALENTINE_GIFT_COUNT_TIME = 0;             // seconds between two looks into a mailbox
  int MAX_GIFTS_PER_MAILBOX = 0;
  int VALENTINE_AWARD_COINS = 0;  // for a round number of gifts sent

  // Seconds.
  int HAUNTING_DURATION = 0;
  int HAUNTING_INITIAL_DELAY = 0;  // from the first visit to the haunted house
  int HAUNTING_ADOPTED_DELAY = 0;  // after a haunting whose phantom was adopted
  int HAUNTING_VIEWED_DELAY = 0;   // after any other
  int HAUNTING_DELAY_OFFSET = 0;   // up to so many are added by chance

  int HAUNT_EVENT_HOURS = 0;  // for which the moon is full

  template <class F>
  void fields(F& f) {
    f("TRICK_OR_TREAT_GIFT_ITEMS", TRICK_OR_TREAT_GIFT_ITEMS);
    f("VALENTINE_GIFT_LIST", VALENTINE_GIFT_LIST);
    f("VALENTINE_GIFT_COUNT_TIME", VALENTINE_GIFT_COUNT_TIME);
    f("MAX_GIFTS_PER_MAILBOX", MAX_GIFTS_PER_MAILBOX);
    f("VALENTINE_AWARD_COINS", VALENTINE_AWARD_COINS);
    f("HAUNTING_DURATION", HAUNTING_DURATION);
    f("HAUNTING_INITIAL_DELAY", HAUNTING_INITIAL_DELAY);
    f("HAUNTING_ADOPTED_DELAY", HAUNTING_ADOPTED_DELAY);
    f("HAUNTING_VIEWED_DELAY", HAUNTING_VIEWED_DELAY);
    f("HAUNTING_DELAY_OFFSET", HAUNTING_DELAY_OFFSET);
    f("HAUNT_EVENT_HOURS", HAUNT_EVENT_HOURS);
  }
};
