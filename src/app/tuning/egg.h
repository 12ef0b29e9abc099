// The life of an egg.
#pragma once
#include "framework/fields.h"

struct eggTuning {
  int eggSaveFreq = 0;                         // ms between two saves of watched eggs
  int eggHatchedCheckTick = 0;                 // ms between two hatch checks; nothing reads it
  double sweetSpotLongUpdateMod = 1;           // factor on the length of a step while an absence is caught up
  std::string sweetSpotMood, noSweetSpotMood;  // nothing reads them
  int sweetCoinReward = 0;                     // coins of one sweet-spot tick
  double sleepEnergyTick = 60;                 // seconds between two gains of a sleeping egg
  double sleepEnergyGain = 0;                  // energy of one gain, for types without a value of their own
  bool randomDirtyZones = false;               // dirt falls anywhere, not on the cleanest zone

  // The figure.
  double eatMouthRadius = 0;           // food this near is at the mouth
  double sleepMaxRotation = 0;         // the largest tilt that the device reports, in degrees
  double MOOD_EGG_CYCLE_TIME = 0;      // seconds from one colour to the next while the mood egg waits for adoption
  double IDLE_BEHAVIOR_COOL_DOWN = 0;  // ms of rest after it has amused itself
  int BLINK_NUM_MIN = 0;               // blinks before it begins
  int BLINK_NUM_MAX = 0;

  // Marks on the shell.
  int NUM_DIRT_LEVELS = 0;
  bool cleanAlphaDirts = false;  // dirt grows darker, not tier by tier
  double DIRT_SPOT_SCALE_PER_TIER = 0;
  double DIRT_SPOT_ROTATION_PER_TIER = 0;
  double DIRT_SPOT_TINT_PER_TIER = 0;
  int MIN_SPARKLE_TIME = 0;  // ms between two flashes
  int MAX_SPARKLE_TIME = 0;
  double FLEA_TIME = 0;    // ms between two waves, at least
  int FLEA_NUMBER = 0;     // in a wave
  double FLEA_DELAY = 0;   // ms from one to the next
  int FLEA_MIN_VEL_X = 0;  // strength of a jump
  int FLEA_MAX_VEL_X = 0;
  int FLEA_MIN_VEL_Y = 0;
  int FLEA_MAX_VEL_Y = 0;
  double FLEA_FADE_DELAY = 0;  // seconds

  // Personality.
  double PERSONALITY_EMBLEM_PERSONALITY_THRESHOLD = 0;  // points: a trait this near to the strongest shows itself
  bool PERSONALITY_CHART_SLIDE = false;                 // from the top; else it fades in
  double PERSONALITY_CHART_OPACITY_TOP = 0;
  double PERSONALITY_CHART_OPACITY_BOT = 0;
  stage::color PERSONALITY_CHART_NORMAL_COLOR;
  stage::color PERSONALITY_CHART_CUTE_COLOR;
  stage::color PERSONALITY_CHART_DARK_COLOR;
  stage::color PERSONALITY_CHART_NERDY_COLOR;
  stage::color PERSONALITY_CHART_PRETTY_COLOR;
  stage::color PERSONALITY_CHART_ATHLETIC_COLOR;

  template <class F>
  void fields(F& f) {
    f("eggSaveFreq", eggSaveFreq);
    f("eggHatchedCheckTick", eggHatchedCheckTick);
    f("sweetSpotLongUpdateMod", sweetSpotLongUpdateMod);
    f("sweetSpotMood", sweetSpotMood);
    f("noSweetSpotMood", noSweetSpotMood);
    f("sweetCoinReward", sweetCoinReward);
    f("sleepEnergyTick", sleepEnergyTick);
    f("sleepEnergyGain", sleepEnergyGain);
    f("randomDirtyZones", randomDirtyZones);
    f("eatMouthRadius", eatMouthRadius);
    f("sleepMaxRotation", sleepMaxRotation);
    f("MOOD_EGG_CYCLE_TIME", MOOD_EGG_CYCLE_TIME);
    f("IDLE_BEHAVIOR_COOL_DOWN", IDLE_BEHAVIOR_COOL_DOWN);
    f("BLINK_NUM_MIN", BLINK_NUM_MIN);
    f("BLINK_NUM_MAX", BLINK_NUM_MAX);
    f("NUM_DIRT_LEVELS", NUM_DIRT_LEVELS);
    f("cleanAlphaDirts", cleanAlphaDirts);
    f("DIRT_SPOT_SCALE_PER_TIER", DIRT_SPOT_SCALE_PER_TIER);
    f("DIRT_SPOT_ROTATION_PER_TIER", DIRT_SPOT_ROTATION_PER_TIER);
    f("DIRT_SPOT_TINT_PER_TIER", DIRT_SPOT_TINT_PER_TIER);
    f("MIN_SPARKLE_TIME", MIN_SPARKLE_TIME);
    f("MAX_SPARKLE_TIME", MAX_SPARKLE_TIME);
    f("FLEA_TIME", FLEA_TIME);
    f("FLEA_NUMBER", FLEA_NUMBER);
    f("FLEA_DELAY", FLEA_DELAY);
    f("FLEA_MIN_VEL_X", FLEA_MIN_VEL_X);
    f("FLEA_MAX_VEL_X", FLEA_MAX_VEL_X);
    f("FLEA_MIN_VEL_Y", FLEA_MIN_VEL_Y);
    f("FLEA_MAX_VEL_Y", FLEA_MAX_VEL_Y);
    f("FLEA_FADE_DELAY", FLEA_FADE_DELAY);
    f("PERSONALITY_EMBLEM_PERSONALITY_THRESHOLD", PERSONALITY_EMBLEM_PERSONALITY_THRESHOLD);
    f("PERSONALITY_CHART_SLIDE", PERSONALITY_CHART_SLIDE);
    f("PERSONALITY_CHART_OPACITY_TOP", PERSONALITY_CHART_OPACITY_TOP);
    f("PERSONALITY_CHART_OPACITY_BOT", PERSONALITY_CHART_OPACITY_BOT);
    f("PERSONALITY_CHART_NORMAL_COLOR", PERSONALITY_CHART_NORMAL_COLOR);
    f("PERSONALITY_CHART_CUTE_COLOR", PERSONALITY_CHART_CUTE_COLOR);
    f("PERSONALITY_CHART_DARK_COLOR", PERSONALITY_CHART_DARK_COLOR);
    f("PERSONALITY_CHART_NERDY_COLOR", PERSONALITY_CHART_NERDY_COLOR);
    f("PERSONALITY_CHART_PRETTY_COLOR", PERSONALITY_CHART_PRETTY_COLOR);
    f("PERSONALITY_CHART_ATHLETIC_COLOR", PERSONALITY_CHART_ATHLETIC_COLOR);
  }
};
