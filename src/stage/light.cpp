#include "stage/light.h"
#include <cmath>
#include <numbers>
#include "stage/painter.h"

namespace stage {

namespace {

constexpr int haloCopies = 8;

void gatherDrawn(node& n, std::vector<std::pair<node*, blending>>& all) {
  const auto* holder = dynamic_cast<group*>(&n);
  if (!holder) {
    all.emplace_back(&n, n.blend());
    return;
  }
  for (auto& child : holder->children()) gatherDrawn(*child, all);
}

}  // namespace

light::light(const Args& a) : node(a.at), on(a.on) {
  touchable = false;
  eachFrame([this] {
    if (const auto it = on.lock(); !it || it->destroyed()) destroy();
  });
}

box light::bounds() const { return box::nothing(); }

void light::draw(painter& p) {
  const auto it = on.lock();
  if (!it || !it->shown()) return;
  std::vector<std::pair<node*, blending>> drawn;
  gatherDrawn(*it, drawn);
  for (auto& [part, usual] : drawn) part->blend = blending::add;

  const matrix here = p.now;
  p.paint = p.paint * it->tint();
  p.paint.a *= static_cast<float>(it->alpha());
  p.now = here * it->transform();
  it->draw(p);
  p.paint.a /= haloCopies / 2;
  for (int i = 0; halo > 0 && i < haloCopies; ++i) {
    const double angle = 2 * std::numbers::pi * i / haloCopies;
    p.now = here * matrix{.x = halo * std::cos(angle), .y = halo * std::sin(angle)} * it->transform();
    it->draw(p);
  }

  for (auto& [part, usual] : drawn) part->blend = usual;
}

}  // namespace stage
