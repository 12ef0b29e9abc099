#include "stage/node.h"
#include <algorithm>
#include "stage/painter.h"
#include "stage/picture.h"
#include "stage/report.h"

namespace stage {

node::node(const place& at)
    : x(at.x),
      y(at.y),
      rotation(at.rotation),
      xScale(at.xScale.value_or(at.scale)),
      yScale(at.yScale.value_or(at.scale)),
      alpha(at.alpha),
      visible(at.visible),
      id(at.id),
      wanted(at.parent),
      wantedIndex(at.index),
      loose(at.loose) {}

namespace {
std::vector<std::weak_ptr<node>>& high() {
  static std::vector<std::weak_ptr<node>> all;
  return all;
}
}  // namespace

std::vector<std::shared_ptr<node>> standingAbove() {
  std::erase_if(high(), [](auto& n) { return n.expired(); });
  std::vector<std::shared_ptr<node>> out;
  for (auto it = high().rbegin(); it != high().rend(); ++it)
    if (auto n = it->lock(); n && !n->destroyed() && n->isIn(*root())) out.push_back(std::move(n));
  std::stable_sort(out.begin(), out.end(), [](auto& a, auto& b) { return a->storey() > b->storey(); });
  return out;
}

void node::made() {
  if (level > 0) high().push_back(self());
  if (loose) return;
  const auto where = wanted ? std::exchange(wanted, nullptr) : root();
  where->insert(self(), wantedIndex);
}

matrix node::transform() const {
  if (turn.rotation != rotation) {
    const double angle = rotation * DEG2RAD;
    turn = {rotation, std::sin(angle), std::cos(angle)};
  }
  return {turn.cosine * xScale, turn.sine * xScale, -turn.sine * yScale, turn.cosine * yScale, x, y};
}

matrix node::toStage() const {
  matrix m = transform();
  for (auto* g = above; g; g = g->above) m = g->transform() * m;
  return m;
}

box node::contentBounds() const {
  const box b = toStage() * bounds();
  return b.none() ? box{x, y, x, y} : b;
}

box node::boundsInParent() const { return transform() * bounds(); }

void node::toFront() {
  if (above && above->children().back().get() != this) above->insert(self());
}

void node::toBack() {
  if (above) above->insert(self(), 1);
}

bool node::shown() const {
  for (const node* n = this; n; n = n->above)
    if (!n->visible || n->alpha <= 0) return false;
  return true;
}

bool node::isIn(const node& g) const {
  for (auto* n = above; n; n = n->above)
    if (n == &g) return true;
  return false;
}

bus& node::events() {
  if (!ownEvents) ownEvents = std::make_unique<bus>();
  return *ownEvents;
}

listener node::onTouch(const lifespan& owner, std::function<bool(touch&)> f) {
  auto l = std::make_shared<detail::listening>();
  l->span = owner;
  l->call = [f = std::move(f)](void* t) {
    auto* heard = static_cast<std::pair<touch*, bool>*>(t);
    heard->second = f(*heard->first);
  };
  touchListeners.push_back(l);
  return listener(l);
}

bool node::hearsTouches() const {
  return std::any_of(touchListeners.begin(), touchListeners.end(), [](auto& l) { return l->lasts(); });
}

bool node::deliver(touch& t) {
  std::erase_if(touchListeners, [](auto& l) { return !l->lasts(); });
  const auto now = touchListeners;
  bool taken = false;
  for (auto& l : now) {
    if (!l->lasts()) continue;
    t.target = this;
    std::pair<touch*, bool> heard{&t, false};
    l->call(&heard);
    taken = taken || heard.second;
  }
  return taken;
}

void node::onDestroy() {
  touchListeners.clear();
  if (above) above->take(*this);
}

void group::insert(const std::shared_ptr<node>& child, int index) {
  if (!child || child->destroyed()) return;
  if (destroyed()) return child->destroy();
  if (child.get() == this || isIn(*child)) return report("A group can't stand inside itself.");
  const auto keep = child;  // the caller's reference may be the one in our list
  const std::size_t others = inside.size() - (keep->above == this ? 1 : 0);
  const std::size_t at = index <= 0 ? others : std::min<std::size_t>(static_cast<std::size_t>(index) - 1, others);
  if (keep->above == this && inside[at] == keep) return;  // layers sort themselves on every frame
  if (keep->above) std::erase(keep->above->inside, keep);
  keep->above = this;
  inside.insert(inside.begin() + static_cast<std::ptrdiff_t>(at), keep);
  drawAgain();
}

std::shared_ptr<node> group::take(node& child) {
  const auto it = std::find_if(inside.begin(), inside.end(), [&](auto& c) { return c.get() == &child; });
  if (it == inside.end()) return {};
  auto out = *it;
  inside.erase(it);
  out->above = nullptr;
  drawAgain();
  return out;
}

void group::clear() {
  while (!inside.empty()) {
    const auto last = inside.back();
    last->destroy();
    if (!inside.empty() && inside.back() == last) take(*last);
  }
}

int group::indexOf(const node& child) const {
  for (std::size_t i = 0; i < inside.size(); ++i)
    if (inside[i].get() == &child) return static_cast<int>(i) + 1;
  return 0;
}

void group::sort(const std::function<bool(const node&, const node&)>& before) {
  auto less = [&](auto& a, auto& b) { return before(*a, *b); };
  if (std::is_sorted(inside.begin(), inside.end(), less)) return;
  std::stable_sort(inside.begin(), inside.end(), less);
  drawAgain();
}

void group::onDestroy() {
  if (auto o = std::exchange(owner, nullptr)) o->destroy();
  clear();
  node::onDestroy();
}

void group::setMask(const maskArgs& m) {
  maskPicture = picture::mask(m.file);
  maskX = m.x, maskY = m.y, maskXScale = m.xScale, maskYScale = m.yScale, maskRotation = m.rotation;
  drawAgain();
}

void group::removeMask() {
  maskPicture.reset();
  drawAgain();
}

void group::clipTo(std::optional<box> area) {
  clip = area;
  drawAgain();
}

matrix group::maskTransform() const {
  const double turn = maskRotation * DEG2RAD, s = std::sin(turn), c = std::cos(turn);
  return {c * maskXScale, s * maskXScale, -s * maskYScale, c * maskYScale, maskX, maskY};
}

box group::bounds() const {
  box all = box::nothing();
  for (auto& c : inside)
    if (const box b = c->boundsInParent(); b.width() > 0 || b.height() > 0) all.add(b);  // empty ones lie nowhere
  return all.none() ? box{} : all;
}

bool group::hit(point local) const {
  if (clip && !clip->contains(local)) return false;
  if (!maskPicture) return true;
  const point p = maskTransform().inverse() * local;
  return maskPicture->opacityAt({p.x + maskPicture->width / 2, p.y + maskPicture->height / 2}) > .5;
}

void group::draw(painter& p) {
  auto inner = [&] {
    if (clip)
      p.clipped(*clip, [&] { drawChildren(p); });
    else
      drawChildren(p);
  };
  if (!maskPicture) return inner();
  SDL_Texture* const t = maskPicture->pixels(1, false, 0);
  const double w = maskPicture->width / 2, h = maskPicture->height / 2;
  p.masked(t, {-w, -h, w, h}, maskTransform(), inner);
}

void group::drawChildren(painter& p) {
  const matrix now = p.now;
  const color paint = p.paint;
  const double grey = p.grey;
  for (auto& c : inside) {
    if (!c->visible || c->alpha <= 0) continue;
    p.now = now * c->transform();
    p.paint = paint * c->tint();
    p.paint.a *= static_cast<float>(c->alpha());
    p.grey = std::max(grey, c->grey());
    if (c->level > 0)
      p.later(*c);
    else
      c->draw(p);
  }
  p.now = now;
  p.paint = paint;
  p.grey = grey;
}

const std::shared_ptr<group>& root() {
  static auto& all = *new std::shared_ptr<group>(make<group>({.at = {.loose = true}}));
  if (all->destroyed()) all = make<group>({.at = {.loose = true}});
  return all;
}

}  // namespace stage
