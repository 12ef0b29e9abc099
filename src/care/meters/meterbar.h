// The upright meter of one need. A pale stripe shows where the egg feels well; a heart climbs and sinks with the value,
// green inside the stripe and red outside. It stands on the middle of its lower edge; its owner calls `update`.
#pragma once
#include "care/meters/meterbase.h"

struct evtEggAttribute;

class meterBar : public meterBase {
 public:
  struct Args {
    std::string type = "energy";  // "mood", "food", or "energyHD": the large one of the dream
    place at;
  };
  explicit meterBar(const Args& a);

  /// To be called once.
  void setEgg(const std::shared_ptr<modelEgg>& shown, eggstat stat);
  /// Returns the value, cut to what the meter can show.
  double setValue(double value, bool snap);
  void update() override;

  bool showsGreen() const;

  struct art;

 protected:
  void iconLanded(double value, bool seen) override;

 private:
  void addBand();
  void changed(const evtEggAttribute& e);
  void request(double change);
  double stored() const;
  double heightOf(double value) const { return track.bottom - value / maxvalue * track.height(); }
  bool inBand(double value) const { return value >= low && value <= high; }
  void colour(bool green);

  const art& look;
  eggstat prop = eggstat::energy;
  box track;
  double maxvalue = 0, low = 0, high = 0;
  double eggvalue = 0;  // when the meter last looked
  double delta = 0;     // of icons that are still in the air
  std::shared_ptr<group> band, marker;
  std::shared_ptr<node> icon, glowIconGreen, glowIconRed, igreen, ired;
  moveHandle indicatorTransition;
};
