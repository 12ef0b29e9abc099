// Drops that point where they fly.
#include "ui/parts/parts.h"

namespace {

class partspit : public part2D {
 public:
  explicit partspit(const particleArgs& a) : part2D(a) {
    static const std::vector<std::string> usual{"spit1", "spit2", "spit3"};
    part2D::show("art/particles/" + anyOf(a.pargs.imgs.empty() ? usual : a.pargs.imgs) + ".png", true);
  }

  void update() override {
    part2D::update();
    const point now{x, y};
    if (last && !(*last == now)) picture->rotation = std::atan2(y - last->y, x - last->x) * RAD2DEG - 90;
    last = now;
  }

 private:
  std::optional<point> last;
};
const particleEntry partspitEntry("partspit", makeParticle<partspit>);

}  // namespace
