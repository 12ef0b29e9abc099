// What the hand shows a player who hesitates on the care screen: the very motion that does it.
#include <numbers>
#include "app/tuning.h"
#include "care/nav/supernav.h"
#include "care/vgame.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "items/inventory.h"
#include "tutorial/lessons/tgame.h"

namespace {

constexpr double holdTime = 700;

point belly(const tumbkinactor& egg) { return {egg.x, egg.y - 240}; }

// Twelve strokes, two rounds of six points around the belly, with the sides alternating so that
// the hand crosses it each time.
gesture tickle(const tumbkinactor& egg) {
  gesture g(belly(egg));
  for (int round = 0; round < 2; ++round)
    for (const point corner : {point{-70, -70}, {80, -30}, {-100, 20}, {100, 70}, {-90, 110}, {60, 10}})
      g.to(belly(egg) + corner, 500);
  return g;
}

// Circles the food around the egg before bringing it to the mouth. The angle starts at the top and
// runs to 810 degrees in 54 steps of 15, which is two turns and a quarter, so the circle ends on
// the right at (225, 0) from the middle.
void feed(gesture& g, const tumbkinactor& egg) {
  const point middle{egg.x, egg.y - 250};
  g.to(middle + point{0, -225});
  for (int degrees = 15; degrees <= 2 * 360 + 90; degrees += 15) {
    const double angle = degrees * std::numbers::pi / 180;
    g.to(middle + point{std::sin(angle), -std::cos(angle)} * 225, 900);
  }
  g.to({egg.x, egg.getMouthY() - 10}).rest(200);
}

void scrub(gesture& g, const tumbkinactor& egg) {
  g.to(belly(egg) + point{60, 0});
  for (int zone = 1; zone <= 4; ++zone) {
    const auto mark = egg.getDirt(zone);
    if (!mark || mark->kind != "dirt") continue;
    // The mark's position belongs to the body, while the gesture needs content coordinates. Eight
    // strokes follow, 40 to the left first, then 40 to the right.
    const point spot = egg.bodyui->toContent({mark->x, mark->y});
    for (int stroke = 0; stroke < 8; ++stroke) g.to(spot + point{stroke % 2 ? 40. : -40., 0});
  }
}

gesture turnPage() { return gesture({740, 540}).to({650, 380}).to({480, 320}).to({310, 380}).to({230, 500}); }

gesture swing(const tumbkinactor& egg, int times, double pause) {
  gesture g(belly(egg));
  // The first swing goes right and the next left, so an even number ends on the left.
  for (int i = 0; i < times; ++i) g.to(belly(egg) + point{i % 2 ? -120. : 120., 0}).rest(pause);
  return g;
}

}  // namespace

// A closed drawer gets the hand on its tab, and an open one on the item, which is held before
// `use` appends the rest of the motion. While the drawer is still moving the gesture is empty,
// since the item has no settled place.
gesture tGame::fromDrawer(const std::string& item, const std::function<void(gesture&)>& use) const {
  if (!host.inv->isopen) return gesture::on(*host.inv->ui, "tab_" + at->tab);
  if (host.inv->state != statechange::open) return {};
  gesture g = gesture::on(*host.inv->ui, item).rest(holdTime);
  use(g);
  return g;
}

// With the menu open the hand goes to the door's button. Otherwise it shows a press of 800, a
// little longer than the hold for an item.
gesture tGame::throughDoor() const {
  if (!host.nav || !host.nav->enabled()) return {};
  return host.nav->isOpen() ? gesture::on(*host.nav->ui, at->door) : gesture({AS::w15, AS::h50}).rest(holdTime + 100);
}

gesture tGame::nextGesture() const {
  const tumbkinactor& figure = *host.actor;
  const std::string& name = state();
  // A step with a door is settled here, whatever its name. Further down, "readStart" is asked
  // twice: with an activity running the hand turns a page, without one it fetches the book. An
  // empty gesture means there is nothing to show.
  if (!at->door.empty()) return throughDoor();
  if (name == "tickle1") return tickle(figure);
  if (name == "tickle2") return dialog ? gesture::on(*dialog, "next") : gesture();
  if (name == "feed1") return fromDrawer(B.tutFoodId, [&](gesture& g) { feed(g, figure); });
  if (name == "bathContinue") return fromDrawer(B.tutSpongeId, [&](gesture& g) { scrub(g, figure); });
  if (name == "readStart" && host.mg) return turnPage();
  if (name == "readStart")
    return fromDrawer(B.tutBookId, [&](gesture& g) { g.to(belly(figure) + point{60, 0}).rest(200); });
  if (name == "sleepStart" && !sleeps()) return swing(figure, 6, 250);
  if (name == "sleepWake") return swing(figure, 4, 0);
  if (name == "hatchContinue" && host.nav) return gesture::on(*host.nav->ui, "hatch");
  return {};
}
