// Health as a heartbeat: as much of the trace is lit as the egg has health, and a gap runs along it like a pulse. Its
// origin is its lower right corner; its owner calls `update`.
#pragma once
#include "care/meters/meterbase.h"

class meterHP : public meterBase {
 public:
  struct Args {
    place at;
  };
  explicit meterHP(const Args& a);

  /// Without an egg it is full at 20, and shows what `setEggStatHP` says.
  void setEgg(const std::shared_ptr<modelEgg>& shown);
  void setEggStatHP(double value) { hp = std::min(value, maxhp); }
  void setMaxHP(double value);
  void setHP(double value);
  void update() override;

  int lit() const { return bmax; }
  std::shared_ptr<node> bg;
  double width = 0;

 protected:
  void iconLanded(double value, bool seen) override;

 private:
  void followEgg();
  void pulse();

  double maxhp = 100, hp = 100;
  std::shared_ptr<group> plate;
  std::shared_ptr<node> heart, glowIcon;
  std::vector<std::shared_ptr<node>> blips;
  int bmax = 0, bidx = 1;  // so many pieces are lit; the one on which the pulse stands
  bool blinkon = false;
  double bc, zerotime = 0;  // when the pulse goes on; when a heart without health may flutter again
};
