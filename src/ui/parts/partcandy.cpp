#include "ui/parts/parts.h"

namespace {

struct partcandy : part2D {
  explicit partcandy(const particleArgs& a) : part2D(a) { part2D::show(crumb(a.pargs), true); }
};
const particleEntry partcandyEntry("partcandy", makeParticle<partcandy>);

}  // namespace
