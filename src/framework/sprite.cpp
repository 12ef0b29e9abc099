#include "framework/sprite.h"
#include "framework/layer.h"

namespace {
int nextNumber() {
  static int next = 1;
  const int n = next;
  next = next >= 100000000 ? 0 : next + 1;
  return n;
}
}  // namespace

qvSpriteBase::qvSpriteBase(const spriteArgs& a)
    : ui(make<group>({.at = a.at})),
      x(a.at.x),
      y(a.at.y),
      z(a.z),
      friction(a.friction),
      bounce(a.bounce),
      nid(nextNumber()) {
  ui->y = y - z;
}

void qvSpriteBase::made() { ui->owner = shared_from_this(); }

void qvSpriteBase::update() {
  ui->x = x;
  ui->y = y - z;
}

box qvSpriteBase::getbounds() const {
  const box drawn = ui->boundsInParent();
  const double w = drawn.width(), h = drawn.height();
  return {ui->x - .35 * w, ui->y - .8 * h, ui->x + .35 * w, ui->y - .1 * h};
}

void qvSpriteBase::wasAdded(qv2DLayer& l) {
  inLayer = l.self<qv2DLayer>();
  onAdded();
}

void qvSpriteBase::onAdded() { ui->visible = true; }

void qvSpriteBase::onDestroy() {
  inLayer.reset();
  ui->destroy();
}

std::shared_ptr<qvSpriteBase> ownerOf(const node& n) {
  const auto* g = dynamic_cast<const group*>(&n);
  for (g = g ? g : n.parent(); g; g = g->parent())
    if (auto s = std::dynamic_pointer_cast<qvSpriteBase>(g->owner)) return s;
  return {};
}
