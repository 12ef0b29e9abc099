// Coins and icons that fall to the ground, bounce, and are picked up by a touch. Who released one is told once of its
// end: touched, come to rest, or gone.
#pragma once
#include "framework/particle.h"

class pickup : public qv3DParticle {
 public:
  pickup(const particleArgs& a, const std::string& picture);
  const double value;  // what it stands for: coins, points
  void update() override;

 protected:
  void update3D() override;
  void onSettle() override;
  void onDestroy() override;
};
