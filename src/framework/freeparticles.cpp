#include "framework/freeparticles.h"
#include "framework/appsize.h"

void qv2DPhyParticle::createPhysics(const physics::bodyArgs& a) { body = physics::add(ui, a); }

void qv2DPhyParticle::update() {
  x = ui->x;
  y = ui->y;
  updateScreen();
}

void qv2DPhyParticle::applyImpulseV(const vector3& impulse) {
  if (body) body->push({impulse[0], impulse[1]}, ui->toContent({}));
}

qvScreenParticle::qvScreenParticle(const particleArgs& a) : qv2DParticle(a) {
  gy = a.gy.value_or(0);
  edges = {-100, -100, AS::width + 100, AS::height + 100};
}

abovePlane::abovePlane(std::shared_ptr<qvSpriteBase> g) : ground(std::move(g)) {
  if (!ground) throw std::invalid_argument("Plane particles need a ground reference!");
}

qvPlaneParticle::qvPlaneParticle(const particleArgs& a, std::shared_ptr<qvSpriteBase> on)
    : qvParticleBase(a), abovePlane(std::move(on)) {
  bounce = a.pargs.bounce.value_or(bounce);
}

void qvPlaneParticle::update() {
  qvParticleBase::update();
  updatePlane();
}

qvPlaneScreenParticle::qvPlaneScreenParticle(const particleArgs& a, std::shared_ptr<qvSpriteBase> on)
    : qvScreenParticle(a), abovePlane(std::move(on)) {
  bounce = a.pargs.bounce.value_or(bounce);
}

void qvPlaneScreenParticle::updateScreen() {
  updatePlane();
  qvScreenParticle::updateScreen();
}
