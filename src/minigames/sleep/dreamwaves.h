// When which bindle comes: waves that grow from tier to tier. Times are ms since play began.
#pragma once
#include <vector>
#include "minigames/sleep/dreamevents.h"

class dreamWaves {
 public:
  struct spawn {
    bindleStyle style;
    double delay;
  };
  /// To be called once a frame. Returns the bindles of a wave that begins now; the first call brings a single one.
  std::vector<spawn> step(double time);
  /// A sheep has got away with its load.
  void missed() { missedOne = true; }
  int currentTier() const { return static_cast<int>(tier) + 1; }

 private:
  void startWave(double time);
  bindleStyle anyStyle();
  std::size_t tier = 0;
  double waveTimer = 0;
  long long nextWaveTime = 0;  // 0 before play
  bool missedOne = false;
};
