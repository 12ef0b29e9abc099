/*
 * Places baskets 60 degrees apart on an ellipse and turns them by one shared angle. A drag goes
 * through pull and then release, which hands a speed to step. During the drag step must run too,
 * as it takes the samples from which release reckons that speed.
 */
#include "places/house/basketring.h"
#include <cmath>
#include <numeric>
#include <utility>
#include "framework/appsize.h"

namespace {

constexpr double basketrot = 60, ringDamp = .9, ringPointsPerDegree = 7;

/// The rug, the dais or the table in the house's picture.
struct ellipse {
  double down, halfWidth, halfHeight;
};

ellipse ellipseOf(const std::string& housetype) {
  if (housetype == "enchanted") return {30, 370, 50};
  if (housetype == "haunted") return {22, 375, 52};
  return {20, 340, 70};
}

}  // namespace

basketRing::basketRing(const std::string& housetype, double rot) : angle(rot) {
  const ellipse e = ellipseOf(housetype);
  centre = {AS::w50, AS::h50 + e.down};
  half = {e.halfWidth, e.halfHeight};
}

basketRing::stand basketRing::of(int basket) const {
  const double theta = (angle + basketrot * (basket - 1)) * DEG2RAD;
  const double sx = std::cos(theta), sy = std::sin(theta);
  return {sx, sy, {centre.x + sx * half.x, centre.y + sy * half.y}, .7 + .3 * (sy + 1) / 2};
}

// Basket n then stands at 510 - 60n + 60(n - 1) = 450, a full turn past 90, so in front.
void basketRing::rotateToBasket(int n) { angle = 510 - basketrot * n; }

void basketRing::nudge(int basket) {
  const double sx = of(basket).sx;
  vx = (1.5 - std::abs(sx)) * (sx < 0 ? -300 : 300);
}

void basketRing::pull(double dx) {
  if (!pulled) {
    pulled = angle;
    samples = {angle};
  }
  angle = *pulled - dx / ringPointsPerDegree;
}

void basketRing::release(bool thrown) {
  if (!std::exchange(pulled, std::nullopt)) return;
  const double mean = std::accumulate(samples.begin(), samples.end(), 0.) / static_cast<double>(samples.size());
  // With samples 24, 27 and 30 and the angle at 30, the mean is 27 and the speed 60 degrees per
  // second.
  vx = thrown ? 20 * (angle - mean) : 0;
}

void basketRing::step(double seconds) {
  if (pulled) {
    samples.push_front(angle);
    if (samples.size() > 3) samples.pop_back();
  } else if (std::abs(vx) > 1) {
    angle += vx * seconds;
    // The speed drops by a tenth per call, whatever the seconds: from 100 it takes 44 calls to
    // fall under 1, where the ring rests.
    vx *= ringDamp;
  }
}
