/*
 * Steps particles through time and keeps the table of makers by which they are called for by name.
 * A step turns gravity and gathered forces into speed, speed into place, and then fades the
 * picture. After that shared step the flat kind tests the edges of the screen, and the kind with
 * height deals with the ground. The end is marked by die(), while complete() tells whoever
 * released the particle; neither calls the other here.
 */
#include "framework/particle.h"
#include <stdexcept>
#include "framework/appsize.h"
#include "stage/clock.h"

namespace {
// Built on the first call, because a particleEntry in another file may register itself before
// statics of this file would exist.
std::map<std::string, particleMaker>& particleMakers() {
  static std::map<std::string, particleMaker> all;
  return all;
}

place hidden(place at) {
  at.visible = false;
  return at;
}
}  // namespace

particleEntry::particleEntry(const std::string& name, particleMaker make) { particleMakers()[name] = std::move(make); }

const particleMaker& particleClass(const std::string& name) {
  const auto it = particleMakers().find(name);
  if (it == particleMakers().end()) throw std::invalid_argument("Invalid particle class: " + name);
  return it->second;
}

qvParticleBase::qvParticleBase(const particleArgs& a)
    : qvSpriteBase({.at = hidden(a.at), .z = a.z, .friction = .3, .bounce = .7}),
      gx(a.gx.value_or(0)),
      gy(a.gy.value_or(0)),
      gz(a.gz.value_or(0)),
      timek(a.timek),
      pargs(a.pargs) {}

void qvParticleBase::update() {
  // The particle's own seconds: a 20 ms frame with timek 2 gives .04.
  const double dt = frameTime / 1000 * timek;
  if (rot != 0) {
    ui->rotation += rot * dt;
    rot *= rotRate;
  }
  const double grip = onground ? friction : 1;
  vx += (gx + ax) * dt * grip;
  vy += (gy + ay) * dt * grip;
  vz += (gz + az) * dt;
  // Forces last one step; one that should go on has to be applied again before each update.
  ax = ay = az = 0;
  x += vx * dt;
  y += vy * dt;
  z += vz * dt;
  if (alphaRate != 0) {
    ui->alpha = std::clamp(ui->alpha + alphaRate, 0., 1.);
    if (ui->alpha <= 0 && alphaDie) die();
  }
  qvSpriteBase::update();
}

void qvParticleBase::applyImpulseV(const vector3& impulse) {
  vx += impulse[0] / mass;
  vy += impulse[1] / mass;
  vz += impulse[2] / mass;
}

void qvParticleBase::applyForceV(const vector3& force) {
  ax += force[0] / mass;
  ay += force[1] / mass;
  az += force[2] / mass;
}

void qvParticleBase::complete(bool touched, bool atOnce) {
  // Emptied before the call, so a callback that calls complete() again does not run twice.
  if (const auto fn = std::exchange(pargs.fn, nullptr)) fn(*this, touched, atOnce);
}

qv2DParticle::qv2DParticle(const particleArgs& a)
    : qvParticleBase(a), edges{-10, -10, AS::width + 10, AS::height + 10} {
  gy = a.gy.value_or(commonGravity);
}

void qv2DParticle::update() {
  qvParticleBase::update();
  updateScreen();
}

void qv2DParticle::updateScreen() {
  const point seen = point{x, ui->y} + parentOffset;
  const bool out = seen.x <= edges.left || seen.x >= edges.right || seen.y >= edges.bottom;
  if (out || (!ignoreTop && seen.y <= edges.top)) die();
}

qv3DParticle::qv3DParticle(const particleArgs& a) : qvParticleBase(a) {
  gz = a.gz.value_or(-commonGravity);
  bounce = .4;
  friction = .1;
}

void qv3DParticle::update() {
  // Measured here and not in the constructor, which runs before that of a derived class. The -1
  // means not yet measured.
  if (size < 0) {
    size = ui->contentHeight() / 2;
    sizew = ui->contentWidth() / 2;
  }
  qvParticleBase::update();
  update3D();
}

void qv3DParticle::update3D() {
  if (z < 0) {
    z = 0;
    ui->y = y;
    // The last step ended on the ground too, so it rests. The large first lastz makes the first
    // landing a bounce.
    if (std::abs(lastz) < .05) {
      vz = 0;
      onSettle();
    } else {
      // With friction .1 and bounce .4, a fall at -100 turns into a rise at 36.
      vz = -(vz - vz * friction) * bounce;
    }
    vx -= vx * friction;
    vy -= vy * friction;
  }
  lastz = z;
}

void qv3DParticle::onSettle() {
  // From full opacity this takes about 20 steps, after which the base update calls die() if
  // alphaDie is set.
  alphaRate = -.05;
  onground = true;
}
