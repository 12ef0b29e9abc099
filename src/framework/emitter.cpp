#include "framework/emitter.h"
#include "framework/layer.h"
#include "framework/qvmath.h"
#include "stage/clock.h"

namespace {
constexpr int mostPerFrame = 51;

vector3 draw(const vector3& low, const vector3& high) {
  vector3 out;
  for (std::size_t i = 0; i < 3; ++i)
    out[i] = low[i] == high[i]
                 ? low[i]
                 : static_cast<double>(stage::random().whole(std::llround(low[i]), std::llround(high[i])));
  return out;
}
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

void qvParticleEmitterBase::enable() {
  if (enabled) return;
  enabled = true;
  time = clock::now();  // nothing is made up for
}

void qvParticleEmitterBase::update() {
  if (dead || !running || !enabled) return;
  const double now = clock::now();
  if ((duration > 0 && durend < now) || countend == 0) return stop();
  for (int n = 0; n < mostPerFrame && countend != 0 && (rate == 0 || time + rate < now); ++n) {
    time += rate;
    if (countend > 0) --countend;
    emit();
  }
}

vector3 qvParticleEmitterBase::startPoint() const {
  vector3 at = draw(offMin.value_or(offset), offMax.value_or(offMin.value_or(offset)));
  at[0] += x, at[1] += y, at[2] += z;
  if (const auto t = target.lock()) {
    at[0] += t->x;
    at[1] += t->y;
    at[2] += t->z;
  }
  return at;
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
    const vector3 g = draw(*gMin, gMax.value_or(*gMin));
    a.gx = g[0], a.gy = g[1], a.gz = g[2];
  }
  const auto& make =
      makers[static_cast<std::size_t>(stage::random().whole(0, static_cast<long long>(makers.size()) - 1))];
  const auto particle = make(a);
  particle->applyImpulseV(draw(forMin, forMax));
  into->add(particle);
  if (efn) efn(particle);
}
