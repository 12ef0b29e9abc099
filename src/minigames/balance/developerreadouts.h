// For developers: the tilt, the speed and the wind of a round of egg balance, as gauges and numbers.
#pragma once
#include "minigames/balance/balancereadouts.h"
#include "minigames/balance/dbgdirindicator.h"

class tiltFilter;

class developerReadouts : public group {
 public:
  struct Args {
    const balanceReadouts& beside;
    place at;
  };
  explicit developerReadouts(const Args& a);
  void show(const balanceRound& round, const tiltFilter& tilt);

 private:
  std::shared_ptr<dbgDirIndicator> forces, across, along, wind;
  std::shared_ptr<label> speed, windSpeed;
};
