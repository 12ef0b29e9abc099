// A puff that swells, slows down and fades.
#include "ui/parts/parts.h"

namespace {

class partsmoke : public part2D {
 public:
  explicit partsmoke(const particleArgs& a) : part2D(a, partKind::smoke), fades(gameClock() + 1000) {
    part2D::show("art/particles/smoke" + std::to_string(anyOf(1, 4)) + ".png");
    gy = 0;
  }

  void update() override {
    part2D::update();
    if (gameClock() > fades) alphaRate = -.02;
    picture->xScale += growth;
    picture->yScale += growth;
    growth *= .98;
    vx *= .93;
    vy *= .93;
  }

 private:
  const double fades;
  double growth = .01;
};
const particleEntry partsmokeEntry("partsmoke", makeParticle<partsmoke>);

}  // namespace
