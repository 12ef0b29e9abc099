// Particles of other kinds: moved by a body, free to leave the screen for a while, or above a plane. Nothing in the
// game uses them.
#pragma once
#include "framework/particle.h"
#include "stage/physics.h"

class qv2DPhyParticle : public qv2DParticle {
 public:
  using qv2DParticle::qv2DParticle;
  /// Gives it a body; until then it stands still. Without words about it: of twice the weight of water, and with the
  /// particle's own friction and bounce.
  void createPhysics(const physics::bodyArgs& a);
  void createPhysics() { createPhysics({.density = 2, .friction = friction, .bounce = bounce}); }
  void update() override;
  /// Pushes the body, at the particle's place.
  void applyImpulseV(const vector3& impulse) override;

 private:
  std::shared_ptr<physics::body> body;
};

/// Falls only with a gravity of its own, and ends 100 points outside the screen.
class qvScreenParticle : public qv2DParticle {
 public:
  explicit qvScreenParticle(const particleArgs& a);
};

/// What belongs to a plane. How it moves there, classes of its own say.
class abovePlane {
 public:
  virtual ~abovePlane() = default;

 protected:
  /// Throws std::invalid_argument without a plane.
  explicit abovePlane(std::shared_ptr<qvSpriteBase> ground);
  virtual void updatePlane() {}
  const std::shared_ptr<qvSpriteBase> ground;
};

class qvPlaneParticle : public qvParticleBase, public abovePlane {
 public:
  qvPlaneParticle(const particleArgs& a, std::shared_ptr<qvSpriteBase> ground);
  void update() override;
};

class qvPlaneScreenParticle : public qvScreenParticle, public abovePlane {
 public:
  qvPlaneScreenParticle(const particleArgs& a, std::shared_ptr<qvSpriteBase> ground);

 protected:
  void updateScreen() override;
};
