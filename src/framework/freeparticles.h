// Particles of other kinds: moved by a body, free to leave the screen for a while, or above a plane. Nothing in the
// game uses them.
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
