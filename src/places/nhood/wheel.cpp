#include "places/nhood/wheel.h"
#include <algorithm>
#include <cmath>
#include <numeric>
#include "framework/qvmath.h"
#include "stage/ease.h"

namespace {
constexpr double pointsPerDegree = 30, damp = .9, bounce = .1, settleTime = .4;

int slotAt(double rotation) { return 1 - static_cast<int>(roundUp(rotation / nhoodWheel::slotAngle)); }
double angleOf(int slot) { return (1 - slot) * nhoodWheel::slotAngle; }
}  // namespace

void nhoodWheel::place(int slot, int count) {
  *this = {};
  slots = count;
  chosenSlot = slot;
  rotation = angleOf(slot);
}

bool nhoodWheel::allowRotation(double dx) const {
  return !(dx < 0 && rotation <= lowest()) && !(dx > 0 && rotation >= 0);
}

void nhoodWheel::pull(double dx) {
  if (!dragged()) {
    if (!allowRotation(dx)) return;
    now = states::dragging;
    grabbedAt = rotation;
    recent = {rotation};
  }
  rotation = std::clamp(grabbedAt + dx / pointsPerDegree, lowest(), 0.);
}

void nhoodWheel::release(bool glides) {
  if (!dragged()) return;
  const double mean = std::accumulate(recent.begin(), recent.end(), 0.) / static_cast<double>(recent.size());
  speed = glides ? 20 * (rotation - mean) : 0;
  now = states::gliding;
}

void nhoodWheel::glide(double seconds) {
  rotation += speed * seconds;
  speed *= damp;
  const double inside = std::clamp(rotation, lowest(), 0.);
  if (inside != rotation) speed *= -bounce;
  rotation = inside;
}

nhoodWheel::news nhoodWheel::step(double seconds) {
  switch (now) {
    case states::resting: break;
    case states::dragging:
      recent.insert(recent.begin(), rotation);
      if (recent.size() > 3) recent.pop_back();
      break;
    case states::gliding:
      if (std::abs(speed) > 1) {
        glide(seconds);
        break;
      }
      chosenSlot = slotAt(rotation);
      from = rotation;
      elapsed = 0;
      now = states::settling;
      return news::chosen;
    case states::settling: {
      elapsed += seconds;
      const double share = std::min(elapsed / settleTime + 1e-9, 1.);
      rotation = from + (angleOf(chosenSlot) - from) * stage::ease::outQuad(share);
      if (share < 1) break;
      now = states::resting;
      return news::rested;
    }
  }
  return news::none;
}
