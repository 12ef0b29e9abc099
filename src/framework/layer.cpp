#include "framework/layer.h"
#include "framework/log.h"
#include "stage/clock.h"

using member = std::shared_ptr<qvSpriteBase>;

namespace {
bool behind(const depth& a, int aNumber, const depth& b, int bNumber) {
  if (a.rank != b.rank) return a.rank < b.rank;
  if (a.y != b.y) return a.y < b.y;
  return aNumber < bNumber;
}

double measure(qvSpriteBase& s, point from) {
  const point way = point{s.x, s.y} - from;
  return s.lastd = way.dot(way);
}
}  // namespace

depth flatParticlesInFront(const qvSpriteBase& s) { return {dynamic_cast<const qv2DParticle*>(&s) ? 1 : 0, s.y}; }

qv2DLayer::qv2DLayer(const Args& a)
    : qvSpriteBase(a.at), timek(a.timek), sorted(a.sort), order(a.order), removeCallback(a.removeCallback) {}

depth qv2DLayer::depthOf(const qvSpriteBase& s) const { return order ? order(s) : depth{0, s.y}; }

void qv2DLayer::update() {
  if (destroyed() || !enabled() || walking) return;
  PE.update();
  if (sorted) {
    sortMembers();
    arrange();
  }
  walking = true;  // whoever comes or goes meanwhile leaves the others in their places
  for (std::size_t i = inside.size(); i-- > 0;) {
    if (i >= inside.size() || !inside[i]) continue;
    const member m = inside[i];
    if (m->dead || m->destroyed()) {
      drop(i);
      continue;
    }
    m->update();
    if (std::exchange(m->autoshow, false)) m->ui->visible = true;
  }
  walking = false;
  std::erase(inside, nullptr);
}

/// The order hardly changes from frame to frame: who has moved is carried past its neighbours.
void qv2DLayer::sortMembers() {
  for (auto& m : inside) m->standing = depthOf(*m);
  for (std::size_t i = 1; i < inside.size(); ++i)
    for (std::size_t k = i;
         k > 0 && behind(inside[k]->standing, inside[k]->nid, inside[k - 1]->standing, inside[k - 1]->nid); --k)
      std::swap(inside[k], inside[k - 1]);
}

void qv2DLayer::arrange() {
  const auto above = sky.lock();
  std::size_t standing = 0, flying = 0;
  for (auto& m : inside) {
    if (!m || m->destroyed()) continue;
    const bool flies = above && dynamic_cast<const qvParticleBase*>(m.get());
    group& home = flies ? *above : *ui;
    std::size_t& at = flies ? flying : standing;
    const auto& drawn = home.children();
    if (at >= drawn.size() || drawn[at] != m->ui) home.insert(m->ui, static_cast<int>(at) + 1);
    ++at;
  }
}

void qv2DLayer::flyIn(const std::shared_ptr<group>& above) {
  sky = above;
  arrange();
}

void qv2DLayer::add(const member& m) {
  if (!m || destroyed() || m->destroyed()) return;
  if (const auto old = m->layer()) old->remove(m, true);
  m->standing = depthOf(*m);
  auto at = inside.end();
  if (sorted && !walking)
    at = std::upper_bound(inside.begin(), inside.end(), m,
                          [](auto& a, auto& b) { return behind(a->standing, a->nid, b->standing, b->nid); });
  ui->insert(m->ui, static_cast<int>(at - inside.begin()) + 1);
  inside.insert(at, m);
  m->wasAdded(*this);
}

bool qv2DLayer::remove(const member& given, bool keep) {
  const member m = given;  // the caller's may be our own
  const auto it = std::find(inside.begin(), inside.end(), m);
  if (!m || it == inside.end()) return false;
  if (walking)
    it->reset();
  else
    inside.erase(it);
  m->wasRemoved();
  if (!keep) m->destroy();
  return true;
}

void qv2DLayer::drop(std::size_t i) {
  const member m = std::exchange(inside[i], nullptr);
  m->wasRemoved();
  if (removeCallback)
    removeCallback(m);
  else
    m->destroy();
}

std::shared_ptr<qvParticleEmitterBase> qv2DLayer::emit(emitterArgs a) {
  const auto emitter = std::make_shared<qvParticleEmitterBase>(std::move(a), self<qv2DLayer>());
  PE.add(emitter);
  return emitter;
}

void qv2DLayer::completeAllEmitters(bool atOnce) {
  Log::debug("completeAllEmitters");
  for (auto& e : PE.members()) {
    Log::debug("  Found emitter : {}", e->name);
    if (e->left() > 0) Log::debug("      **** WARNING: Particles yet to emit : {}", e->left());
    e->stop();
    e->die();
  }
  const auto now = inside;  // who is told may add others
  for (auto& m : now) {
    const auto p = std::dynamic_pointer_cast<qvParticleBase>(m);
    if (!p || p->destroyed()) continue;
    Log::debug("  Found particle : {}", p->pargs.id);
    p->ui->visible = false;
    p->complete(true, atOnce);
  }
}

std::vector<member> qv2DLayer::getByXYDist(point at, double distance, const filter& f) const {
  std::vector<member> out;
  for (auto& m : inside)
    if (m && !m->dead && (!f || f(*m)) && measure(*m, at) <= distance * distance) out.push_back(m);
  return out;
}

std::vector<member> qv2DLayer::getAllInArea(point at, double half, double chance, const filter& f) const {
  const box square{at.x - half, at.y - half, at.x + half, at.y + half};
  std::vector<member> out;
  for (auto& m : inside) {
    if (!m || m->dead || (f && !f(*m)) || (chance < 1 && !stage::random().chance(chance))) continue;
    if (!square.meets(m->getbounds())) continue;
    measure(*m, at);
    out.push_back(m);
  }
  return out;
}

void qv2DLayer::onEnabled() {
  PE.enable();
  for (auto& m : inside)
    if (m) m->enable();
}

void qv2DLayer::onDisabled() {
  PE.disable();
  for (auto& m : inside)
    if (m) m->disable();
}

void qv2DLayer::onDestroy() {
  PE.destroy();
  const auto all = std::exchange(inside, {});
  for (auto m = all.rbegin(); m != all.rend(); ++m)
    if (*m) (*m)->destroy();
  qvSpriteBase::onDestroy();
}
