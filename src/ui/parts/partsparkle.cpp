// Flashes up once.
#include "ui/parts/parts.h"

namespace {

class partsparkle : public part2D {
 public:
  explicit partsparkle(const particleArgs& a) : part2D(a, partKind::sparkle) {
    star = make<sprite>({.file = "art/particles/sparkleA1.png", .at = {.loose = true}});
    star->play({.name = "shine", .frames = {1, 2, 3, 4}, .time = 200, .loops = 1, .bounce = true});
    part2D::show(star);
  }

  void update() override {
    part2D::update();
    if (!star->playing()) die();
  }

 private:
  std::shared_ptr<sprite> star;
};
const particleEntry partsparkleEntry("partsparkle", makeParticle<partsparkle>);

}  // namespace
