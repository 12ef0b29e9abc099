#include "ui/parts/partbubbles.h"
#include "ui/parts/parts.h"
#include "ui/sounds.h"

namespace {

/// The older it is, the sooner it pops.
double chanceToPop(double age) { return age > 3000 ? .02 : age > 2000 ? .015 : age > 1000 ? .01 : .005; }

class partbubbles : public part2D {
 public:
  explicit partbubbles(const particleArgs& a) : part2D(a), born(gameClock()) {
    part2D::show("art/particles/bubble" + std::to_string(anyOf(1, 4)) + ".png");
    const auto c = static_cast<float>(bubbleCleanliness ? std::clamp(bubbleCleanliness(), 0., 1.) : 1);
    picture->tint = color{.5f * c + .5f, .7f * c + .3f, .8f * c + .2f};
  }

  void update() override {
    part2D::update();
    const double now = gameClock();
    if (popped) {
      if (now <= *popped) return;
      if (ui->shown()) playSound("pop" + std::to_string(anyOf(1, 3)));
      die();
    } else if (stage::random().unit() <= chanceToPop(now - born)) {
      picture->destroy();
      popped = now;
    }
  }

 private:
  const double born;
  std::optional<double> popped;
};
const particleEntry partbubblesEntry("partbubbles", makeParticle<partbubbles>);

}  // namespace
