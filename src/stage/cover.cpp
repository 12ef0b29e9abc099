/*
 * Lists the living covers, from constructor to destructor, and picks those that count at the
 * moment of asking.
 */
#include "stage/cover.h"
#include "stage/painter.h"

namespace stage {

namespace {
/// It outlasts the stage, whose covers end with the program.
std::vector<const cover*>& covers() {
  static auto* const all = new std::vector<const cover*>;
  return *all;
}
}  // namespace

cover::cover(const Args& a) : node(a.at), area(a.area) { covers().push_back(this); }

cover::~cover() { std::erase(covers(), this); }

std::vector<const cover*> cover::inForce() {
  auto all = covers();
  std::erase_if(all, [](auto* c) { return !c->counts(); });
  return all;
}

// One hidden, translucent, tinted-through or turned ancestor is enough to rule a cover out, as is
// standing outside the stage's tree.
bool cover::counts() const {
  for (const node* n = this; n; n = n->parent())
    if (!n->visible || n->alpha < 1 || n->tint().a < 1 || n->rotation != 0) return false;
  return isIn(*root());
}

void cover::draw(painter& p) { p.passed(*this); }

}  // namespace stage
