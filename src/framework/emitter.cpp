#include "framework/emitter.h"
#include "framework/layer.h"
#include "framework/qvmath.h"
#include "stage/clock.h"

namespace {
constexpr int mostPerFrame = 51;
}  // namespace

qvParticleEmitterBase::qvParticleEmitterBase(emitterArgs a, const std::shared_ptr<qv2DLayer>& into)
    : emitterArgs(std::move(a)), layer(into) {
  if (classes.empty()) throw std::invalid_argument("The emitter " + name + " has no particle class.");
  for (auto& c : classes) makers.push_back(particleClass(c));
  if (autostart) start();
}

void qvParticleEmitterBase::start() {
  if (running) return;
  running = true;
  countend = count < 0 ? -1 : static_cast<long long>(roundUp(count));
  time = clock::now();
  durend = time + duration;
}

void qvParticleEmitterBase::stop() {
  running = false;
  if (emitDie) die();
}

void qvParticleEmitterBase::onEnabled() {
  time = clock::now();  // nothing is made up for
}

void qvParticleEmitterBase::update() {
  if (dead || !running || !enabled()) return;
  const double now = clock::now();
  if ((duration > 0 && durend < now) || countend == 0) return stop();
  for (int n = 0; n < mostPerFrame && countend != 0 && (rate == 0 || time + rate < now); ++n) {
    time += rate;
    if (countend > 0) --countend;
    emit();
  }
}

vector3 qvParticleEmitterBase::startPoint() const {
  const vector3 low = offMin.value_or(offset), at = vector3{x, y, z} + low.random(offMax.value_or(low));
  const auto t = target.lock();
  return t ? at + vector3{t->x, t->y, t->z} : at;
}

void qvParticleEmitterBase::emit() {
  const auto into = layer.lock();
  if (!into || into->destroyed()) return;
  const vector3 at = startPoint();
  particleArgs a{.at = {.x = at[0], .y = at[1], .scale = stage::random().between(scale[0], scale[1]), .loose = true},
                 .z = at[2],
                 .timek = timek.value_or(into->timek),
                 .pargs = pargs};
  if (gMin) {
    const vector3 g = gMin->random(gMax.value_or(*gMin));
    a.gx = g[0], a.gy = g[1], a.gz = g[2];
  }
  const auto& make =
      makers[static_cast<std::size_t>(stage::random().whole(0, static_cast<long long>(makers.size()) - 1))];
  const auto particle = make(a);
  particle->applyImpulseV(forMin.random(forMax));
  into->add(particle);
  if (efn) efn(particle);
}
