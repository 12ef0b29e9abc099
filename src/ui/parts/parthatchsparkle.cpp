// Sparks that flash up, and between them bubbles that wobble for a while.
#include "ui/parts/parts.h"

namespace {

constexpr double wobbleTime = 240;

class parthatchsparkle : public part2D {
 public:
  explicit parthatchsparkle(const particleArgs& a) : part2D(a, partKind::sparkle) {
    gy = 0;
    const bool bubble = stage::random().unit() <= .3;
    part2D::show(make<sprite>({.file = "art/particles/hatchparts.png",
                               .frame = static_cast<int>(bubble ? anyOf(1, 2) : anyOf(3, 4)),
                               .at = {.scale = .1, .loose = true}}),
                 true);
    if (bubble)
      blow();
    else
      flash();
  }

  void update() override {
    part2D::update();
    if (--life == 0) alphaRate = -.05;
  }

 private:
  void flash() {
    const double size = .5 + stage::random().unit() * .5;
    move(*picture, {.scale = size, .time = 200, .onComplete = [this] {
                      move(*picture, {.alpha = 0, .scale = .1, .time = 200, .onComplete = [this] { die(); }});
                    }});
  }

  void blow() {
    picture->x = static_cast<double>(anyOf(-100, 100));
    picture->y += static_cast<double>(anyOf(-100, 100));
    rot = 15;
    move(*picture, {.xScale = 1.1, .yScale = 1, .time = 200, .onComplete = [this] {
                      life = static_cast<int>(anyOf(50, 100));
                      wobble(false);
                    }});
  }

  void wobble(bool wide) {
    if (dead) return;
    move(*picture,
         {.xScale = wide ? 1.07 : 1, .yScale = wide ? 1 : 1.07, .time = wobbleTime, .onComplete = [this, wide] {
            wobble(!wide);
          }});
  }

  int life = 100000;  // frames
};
const particleEntry parthatchsparkleEntry("parthatchsparkle", makeParticle<parthatchsparkle>);

}  // namespace
