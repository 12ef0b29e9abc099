#include "ui/parts/parthealth.h"
#include "ui/parts/parts.h"

namespace {

struct health : part2D {
  explicit health(const particleArgs& a) : part2D(a) {
    part2D::show("art/particles/health.png");
    alphaRate = -1 / (100. / 3 * parthealth::TTL / 1000);
  }
};
const particleEntry parthealthEntry("parthealth", makeParticle<health>);

}  // namespace
