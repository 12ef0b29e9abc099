// A need as a dial: its pointer hangs over a fan of colours, to the left when the stat is empty. Its origin is its
// upper left corner; its owner calls `update`. Only the gallery shows it.
#pragma once
#include "data/eggstats.h"
#include "framework/sprite.h"

class modelEgg;

class meterFan : public qvSpriteBase {
 public:
  struct Args {
    std::string type = "energy";  // "mood", "food", "clean"
    place at;
  };
  explicit meterFan(const Args& a);

  /// To be called once. Cleanliness is shown by one of its zones.
  void setEgg(const std::shared_ptr<modelEgg>& shown, eggstat stat);
  void setValue(double value);
  void update() override;

 private:
  std::shared_ptr<modelEgg> egg;
  eggstat prop = eggstat::energy;
  double maxvalue = 0;
  std::shared_ptr<group> fan;
  std::shared_ptr<node> pointer;
};
