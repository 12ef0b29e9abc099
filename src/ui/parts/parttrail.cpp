// The glitter that a moving finger leaves behind.
#include "ui/parts/parts.h"

namespace {

struct parttrail : part2D {
  explicit parttrail(const particleArgs& a) : part2D(a, partKind::confetti) {
    part2D::show(make<sprite>({.file = "art/particles/sparkleA1.png",
                               .frame = static_cast<int>(anyOf(3, 4)),
                               .at = {.alpha = .9, .loose = true}}));
    alphaRate = -.1;
    rot = static_cast<double>(anyOf(-900, 900));
  }
};
const particleEntry parttrailEntry("parttrail", makeParticle<parttrail>);

}  // namespace
