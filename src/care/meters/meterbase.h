// What the meters of needs and of health share: a change flies from the creature to the meter as icons, and the meter
// glows when one lands.
#pragma once
#include "data/events/care.h"
#include "framework/sprite.h"

class modelEgg;

class meterBase : public qvSpriteBase {
 public:
  std::shared_ptr<modelEgg> egg;
  double curvalue = 0;  // what it shows, or is heading for

  /// How many icons stand for a change.
  static int iconsFor(double delta);

 protected:
  using qvSpriteBase::qvSpriteBase;

  /// `look` names the stat and the picture. The icons fly to `goal`.
  void sendAttributeIconEmitEvent(double delta, evtEggAttributeChange look, const std::shared_ptr<node>& goal);
  /// An icon has arrived. `seen` is false when all icons were settled at once and didn't fly there.
  virtual void iconLanded(double value, bool seen) = 0;
  void startGlow(const std::shared_ptr<node>& light);

 private:
  void onIconDone(qvParticleBase& icon, const node& goal, bool touched, bool atOnce);
  std::shared_ptr<node> lit;
  moveHandle glow;
};
