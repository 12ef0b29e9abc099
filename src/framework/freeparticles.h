// Flat particles with other limits: one that is moved by its body, and one that may leave the screen for a while.
// Nothing in the game uses them.
#pragma once
#include "framework/particle.h"
#include "stage/physics.h"

class qv2DPhyParticle : public qv2DParticle {
 public:
  using qv2DParticle::qv2DParticle;
  /// Gives it a body of twice the weight of water; until then it stands still.
  void createPhysics(physics::bodyArgs a = {.density = 2});
  void update() override;
  void push(point impulse);

 private:
  std::shared_ptr<physics::body> body;
};

/// Falls only with a gravity of its own, and ends 100 points outside the screen.
class qvScreenParticle : public qv2DParticle {
 public:
  explicit qvScreenParticle(const particleArgs& a);
};
