#include "framework/freeparticles.h"
#include "framework/appsize.h"

void qv2DPhyParticle::createPhysics(physics::bodyArgs a) { body = physics::add(ui, a); }

void qv2DPhyParticle::update() {
  x = ui->x;
  y = ui->y;
  updateScreen();
}

void qv2DPhyParticle::push(point impulse) {
  if (body) body->push(impulse);
}

qvScreenParticle::qvScreenParticle(const particleArgs& a) : qv2DParticle(a) {
  gy = a.gy.value_or(0);
  edges = {-100, -100, AS::width + 100, AS::height + 100};
}
