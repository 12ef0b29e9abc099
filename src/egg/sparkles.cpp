/*
 * Flashes two stars in a loop that sets its own next timer. The constructor makes them hidden and
 * starts twinkle after a random delay; twinkle flashes the larger star at once and the smaller one
 * 500 ms later, each at a new random spot about the origin.
 */
#include "egg/sparkles.h"
#include "app/tuning.h"
#include "egg/eggshell.h"
#include "stage/clock.h"

using namespace stage;

sparkles::sparkles(const Args& a) : group({.at = a.at}), origin(a.origin) {
  touchable = false;
  s = addStar(.3);
  sHalf = addStar(.15);
  const double first = stage::random().between(50, 2500);
  after(first, [this] { twinkle(); });
  if (!a.wave) return;
  // These two flash together one second after the first twinkle, and no timer brings them back.
  for (int i = 0; i < 2; ++i) after(first + 1000, [this, star = addStar(.15)] { flash(*star); });
}

std::shared_ptr<sprite> sparkles::addStar(double scale) {
  const auto star = add<sprite>({.file = "art/particles/sparkleA1.png", .at = {.scale = scale, .visible = false}});
  star->tint = color{1, .84f, .3f};  // a white star is lost on a pale shell
  // A star hides itself when its single run of frames ends.
  hear<spriteEvent>(star->events(), [&star = *star](spriteEvent& e) { star.visible = e.phase != spriteEvent::ended; });
  return star;
}

void sparkles::flash(sprite& star) const {
  const point p = origin + scatter(50);
  star.x = p.x, star.y = p.y;
  star.rotation = stage::random().between(-25, 25);
  star.visible = true;
  star.play({.name = "shine", .frames = {1, 2, 3, 4, 4, 4, 4, 3, 2, 1}, .time = 500, .loops = 1});
}

void sparkles::twinkle() {
  flash(*s);
  after(500, [this] { flash(*sHalf); });
  after(stage::random().between(B.MIN_SPARKLE_TIME, B.MAX_SPARKLE_TIME), [this] { twinkle(); });
}
