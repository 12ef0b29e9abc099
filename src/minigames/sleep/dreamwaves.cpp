/*
 * Decides on each step whether a wave is due, and draws the number, styles and delays of its
 * bindles from the tables of the current tier. startWave sets both the start of a wave and its
 * length, and the next is due when that has run out.
 */
#include "minigames/sleep/dreamwaves.h"
#include "framework/log.h"
#include "minigames/sleep/sleeptuning.h"
#include "ui/parts/parts.h"

using enum bindleStyle;

std::vector<dreamWaves::spawn> dreamWaves::step(double time) {
  if (nextWaveTime == 0) {
    startWave(time);
    return {{anyStyle(), 0}};
  }
  // The first test keeps tier + 1 inside the table.
  if (currentTier() < SM.SLEEPMG_WAVE_NUM_TIERS && time > SM.SLEEPMG_WAVE_TIER_TIME.at(tier + 1)) {
    ++tier;
    Log::debug("Now in tier {}", currentTier());
  }
  if (time <= waveTimer + static_cast<double>(nextWaveTime)) return {};
  startWave(time);
  std::vector<spawn> wave;
  for (auto left = anyOf(SM.SLEEPMG_WAVE_SHEEP_NUM_MIN[tier], SM.SLEEPMG_WAVE_SHEEP_NUM_MAX[tier]); left > 0; --left)
    wave.push_back({anyStyle(), static_cast<double>(anyOf(1, nextWaveTime))});
  return wave;
}

void dreamWaves::startWave(double time) {
  waveTimer = time;
  nextWaveTime = anyOf(SM.SLEEPMG_WAVE_TIME_MIN[tier], SM.SLEEPMG_WAVE_TIME_MAX[tier]);
}

bindleStyle dreamWaves::anyStyle() {
  long long draw = anyOf(1, 100);
  // After a miss one draw ignores the tables, and the exchange clears the mark.
  if (std::exchange(missedOne, false)) return draw <= 50 ? SMALL : BOMB;
  // With chances of 50, 20, 20 and 10, a draw of 65 leaves 15, then -5, and so gives BIG.
  if ((draw -= SM.SLEEPMG_WAVE_CHANCE_SMALL_REST[tier]) <= 0) return SMALL;
  if ((draw -= SM.SLEEPMG_WAVE_CHANCE_BIG_REST[tier]) <= 0) return BIG;
  if ((draw -= SM.SLEEPMG_WAVE_CHANCE_PERSONALITY[tier]) <= 0) return PERSONALITY;
  return draw <= SM.SLEEPMG_WAVE_CHANCE_BOMB[tier] ? BOMB : SMALL;
}
