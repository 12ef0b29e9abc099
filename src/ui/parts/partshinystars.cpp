// Stars that are blown across the screen to the right. Only the gallery shows them.
#include "ui/parts/parts.h"

namespace {

class partshinystars : public part2D {
 public:
  explicit partshinystars(const particleArgs& a) : part2D(a) {
    part2D::show(make<sprite>({.file = "art/particles/sparkleA1.png",
                               .frame = 3,
                               .at = {.rotation = static_cast<double>(anyOf(1, 360)),
                                      .scale = static_cast<double>(anyOf(1, 2)) / 2,
                                      .loose = true}}));
    gx = 1500;
    ignoreTop = false;
    rot = static_cast<double>(anyOf(-15, 15));
  }

  void update() override {
    picture->rotation += rot;
    part2D::update();
  }
};
const particleEntry partshinystarsEntry("partshinystars", makeParticle<partshinystars>);

}  // namespace
