// What the player does for an egg: feeding, washing, tickling, reading, rocking.
#pragma once
#include "framework/fields.h"

struct activitiesTuning {
  double microGameLoggingDelay = 0;  // seconds between two reports of feeding or tickling at least
  double eatOpenMouthTime = 0;       // ms that the mouth stays open
  double eatDizzyDuration = 0;       // ms
  double foodhitdirty = 0;           // added to cleanliness when food lands on the shell

  // Washing, reading.
  double scrubImpulse = 0;    // push of one scrubbing stroke
  double scrubMinDist = 0;    // points that count as one stroke
  int usageMin = 0;           // a drag with more strokes than this costs a use
  double readingTimeout = 0;  // ms without a touch until the book closes
  int readingMinPages = 0;    // of a book that does not say how many it has
  int readingMaxPages = 0;

  // Tickling. An egg type may have values of its own for the first nine.
  double tickleAnnoyAt = 0;          // share of the meter above which annoyance grows, by 1 a frame
  double tickleMax = 0;              // points of the meter
  double tickleAnnoyMax = 0;         // the most annoyance
  double tickleAnnoyCooldown = 0;    // ms until annoyance falls by 1
  double tickleMoodCooldown = 0;     // ms between two faces
  double tickleTickleCooldown = 0;   // ms between two falls of the meter
  double tickleLaughRewardTick = 0;  // frames of laughing for a reward
  double tickleLaughMoodReward = 0;  // `visitingGiftTickleThreshold` counts the same mood
  double tickleMaxCoinsPerSess = 0;
  double tickleGameIdle = 0;     // ms without a stroke until the game is over
  double tickleGameSession = 0;  // seconds
  double tickleImpulse = 0;      // push of a stroke on the spot
  int tickleMoveAmount = 0;      // points until the spot moves
  int tickleMinCircleSize = 0;   // its radius
  int tickleMaxCircleSize = 0;

  // Rocking and dreaming.
  double sleepRockRotation = 0;  // degrees beyond which a swing counts
  double sleepEnergyRock = 0;    // energy that takes one more swing
  int sleepMinRocks = 0;
  double sleepTimeout = 0;   // ms without a swing until the count begins anew
  double sleepAccDelay = 0;  // ms without tilts after falling asleep and waking
  double sleepShakeAwakeImpulse = 0;
  double sleepDreamDelay = 0;  // ms until the dream shows
  double sleepDreamFade = 0;
  double SLEEPMG_FULL_REST_OFFSET_START = 0;  // it dreams only when more energy than this is missing
  double SLEEPMG_ZOOM_TIME = 0;               // ms of the way into the dream
  double SLEEPMG_REMINDER_TIME = 0;           // ms until a finger points at the dream
  stage::color SLEEPMG_BG_NORMAL_COLOR_1;     // a dream's sky, above and below
  stage::color SLEEPMG_BG_NORMAL_COLOR_2;
  stage::color SLEEPMG_BG_ATHLETIC_COLOR_1;
  stage::color SLEEPMG_BG_ATHLETIC_COLOR_2;
  stage::color SLEEPMG_BG_PRETTY_COLOR_1;
  stage::color SLEEPMG_BG_PRETTY_COLOR_2;
  stage::color SLEEPMG_BG_NERDY_COLOR_1;
  stage::color SLEEPMG_BG_NERDY_COLOR_2;
  stage::color SLEEPMG_BG_CUTE_COLOR_1;
  stage::color SLEEPMG_BG_CUTE_COLOR_2;
  stage::color SLEEPMG_BG_DARK_COLOR_1;
  stage::color SLEEPMG_BG_DARK_COLOR_2;

  template <class F>
  void fields(F& f) {
    f("microGameLoggingDelay", microGameLoggingDelay);
    f("eatOpenMouthTime", eatOpenMouthTime);
    f("eatDizzyDuration", eatDizzyDuration);
    f("foodhitdirty", foodhitdirty);
    f("scrubImpulse", scrubImpulse);
    f("scrubMinDist", scrubMinDist);
    f("usageMin", usageMin);
    f("readingTimeout", readingTimeout);
    f("readingMinPages", readingMinPages);
    f("readingMaxPages", readingMaxPages);
    f("tickleAnnoyAt", tickleAnnoyAt);
    f("tickleMax", tickleMax);
    f("tickleAnnoyMax", tickleAnnoyMax);
    f("tickleAnnoyCooldown", tickleAnnoyCooldown);
    f("tickleMoodCooldown", tickleMoodCooldown);
    f("tickleTickleCooldown", tickleTickleCooldown);
    f("tickleLaughRewardTick", tickleLaughRewardTick);
    f("tickleLaughMoodReward", tickleLaughMoodReward);
    f("tickleMaxCoinsPerSess", tickleMaxCoinsPerSess);
    f("tickleGameIdle", tickleGameIdle);
    f("tickleGameSession", tickleGameSession);
    f("tickleImpulse", tickleImpulse);
    f("tickleMoveAmount", tickleMoveAmount);
    f("tickleMinCircleSize", tickleMinCircleSize);
    f("tickleMaxCircleSize", tickleMaxCircleSize);
    f("sleepRockRotation", sleepRockRotation);
    f("sleepEnergyRock", sleepEnergyRock);
    f("sleepMinRocks", sleepMinRocks);
    f("sleepTimeout", sleepTimeout);
    f("sleepAccDelay", sleepAccDelay);
    f("sleepShakeAwakeImpulse", sleepShakeAwakeImpulse);
    f("sleepDreamDelay", sleepDreamDelay);
    f("sleepDreamFade", sleepDreamFade);
    f("SLEEPMG_FULL_REST_OFFSET_START", SLEEPMG_FULL_REST_OFFSET_START);
    f("SLEEPMG_ZOOM_TIME", SLEEPMG_ZOOM_TIME);
    f("SLEEPMG_REMINDER_TIME", SLEEPMG_REMINDER_TIME);
    f("SLEEPMG_BG_NORMAL_COLOR_1", SLEEPMG_BG_NORMAL_COLOR_1);
    f("SLEEPMG_BG_NORMAL_COLOR_2", SLEEPMG_BG_NORMAL_COLOR_2);
    f("SLEEPMG_BG_ATHLETIC_COLOR_1", SLEEPMG_BG_ATHLETIC_COLOR_1);
    f("SLEEPMG_BG_ATHLETIC_COLOR_2", SLEEPMG_BG_ATHLETIC_COLOR_2);
    f("SLEEPMG_BG_PRETTY_COLOR_1", SLEEPMG_BG_PRETTY_COLOR_1);
    f("SLEEPMG_BG_PRETTY_COLOR_2", SLEEPMG_BG_PRETTY_COLOR_2);
    f("SLEEPMG_BG_NERDY_COLOR_1", SLEEPMG_BG_NERDY_COLOR_1);
    f("SLEEPMG_BG_NERDY_COLOR_2", SLEEPMG_BG_NERDY_COLOR_2);
    f("SLEEPMG_BG_CUTE_COLOR_1", SLEEPMG_BG_CUTE_COLOR_1);
    f("SLEEPMG_BG_CUTE_COLOR_2", SLEEPMG_BG_CUTE_COLOR_2);
    f("SLEEPMG_BG_DARK_COLOR_1", SLEEPMG_BG_DARK_COLOR_1);
    f("SLEEPMG_BG_DARK_COLOR_2", SLEEPMG_BG_DARK_COLOR_2);
  }
};
