#include "ui/parts/parts.h"

namespace {

struct partconfetti : part2D {
  explicit partconfetti(const particleArgs& a) : part2D(a, partKind::confetti) {
    const auto piece = make<sprite>({.file = "art/particles/confetti.png", .at = {.loose = true}});
    piece->setFrame("confetti" + std::to_string(anyOf(1, 17)));
    part2D::show(piece);
    rot = static_cast<double>(anyOf(-900, 900));
  }
};
const particleEntry partconfettiEntry("partconfetti", makeParticle<partconfetti>);

}  // namespace
