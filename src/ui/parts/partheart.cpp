// A heart, or the icon that is asked for, fades on its way.
#include "ui/parts/parts.h"

namespace {

struct partheart : part2D {
  explicit partheart(const particleArgs& a) : part2D(a, partKind::confetti) {
    part2D::show(a.pargs.icon.empty() ? "art/menus/social/Heart.png" : a.pargs.icon);
    alphaRate = -.04;
  }
};
const particleEntry partheartEntry("partheart", makeParticle<partheart>);

}  // namespace
