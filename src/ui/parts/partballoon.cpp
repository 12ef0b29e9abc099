// Rises and swings until it is touched or reaches the top; then it says so.
#include "framework/spring.h"
#include "ui/parts/parts.h"

namespace {

class partballoon : public part2D {
 public:
  explicit partballoon(const particleArgs& a) : part2D(a) {
    gy = -gy;
    swing.cv = static_cast<double>(anyOf(10, 80)) * (stage::random().chance(.5) ? -1 : 1);
    const auto balloon = make<sprite>({.file = "art/particles/confetti.png", .at = {.y = -10, .loose = true}});
    balloon->setFrame("balloon" + std::to_string(anyOf(1, 5)));
    part2D::show(balloon);
    balloon->onTouch([this](touch& t) {
      if (t.phase == touch::began) die();
      return true;
    });
  }

  void die() override {
    part2D::die();
    complete();
  }

 protected:
  void updateScreen() override {
    swing.update();
    ui->rotation = swing.cv;
    if (y < 30) die();
  }

 private:
  qvSpring swing{.d = .2, .t = 10, .autoSnap = false};
};
const particleEntry partballoonEntry("partballoon", makeParticle<partballoon>);

}  // namespace
