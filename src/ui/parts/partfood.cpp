// Crumbs of what was spilt or not kept down: they tumble.
#include "ui/parts/parts.h"

namespace {

struct partfood : part2D {
  explicit partfood(const particleArgs& a) : part2D(a) {
    part2D::show(crumb(a.pargs));
    rot = static_cast<double>(anyOf(-360, 360));
  }
};
const particleEntry partfoodEntry("partfood", makeParticle<partfood>);

}  // namespace
