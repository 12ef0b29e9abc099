#include "places/nhood/wheel.h"
#include <algorithm>
#include <cmath>
#include <numeric>
#include <utility>
#include "framework/qvmath.h"
#include "stage/clock.h"
#include "stage/ease.h"

namespace {
constexpr double pointsPerDegree = 30, damp = .9, bounce = .1, settleTime = .4;
constexpr double frame = stage::frameTime / 1000;

int slotAt(double rotation) { return 1 - static_cast<int>(roundUp(rotation / nhoodWheel::slotAngle)); }
double angleOf(int slot) { return (1 - slot) * nhoodWheel::slotAngle; }
}  // namespace

void nhoodWheel::place(int slot, int count) {
  *this = {};
  slots = count;
  chosenSlot = slot;
  shown = wanted = rotation = angleOf(slot);
}

void nhoodWheel::pull(double dx) {
  if (now != states::dragging) {
    const double stands = std::clamp(shown, lowest(), 0.);
    if (!held) grabbedAt = stands;
    const bool blocked = dx < 0 ? stands <= lowest() : stands >= 0;
    if (!blocked) {
      now = states::dragging;
      recent = {stands};
      speed = 0;
    }
  }
  wanted = grabbedAt + dx / pointsPerDegree;
  if (!std::exchange(held, true)) slack = shown - wanted, pace = 0;
  if (now == states::dragging) rotation = std::clamp(wanted, lowest(), 0.);
}

void nhoodWheel::release(bool glides) {
  held = false;
  if (now == states::dragging) {
    pace = recent.size() < 2 ? 0 : (recent.front() - recent.back()) / (static_cast<double>(recent.size() - 1) * frame);
    const double mean = std::accumulate(recent.begin(), recent.end(), 0.) / static_cast<double>(recent.size());
    speed = glides ? 20 * (rotation - mean) : 0;
    now = states::gliding;
  }
  foresee();
}

bool nhoodWheel::glide::over() const { return std::abs(speed) <= 1; }

void nhoodWheel::glide::step(double seconds, double lowest) {
  rotation += speed * seconds;
  speed *= damp;
  const double inside = std::clamp(rotation, lowest, 0.);
  if (inside != rotation) speed *= -bounce;
  rotation = inside;
}

/// Where the wheel will come to rest, and how fast what is seen must swing to be there in time.
void nhoodWheel::foresee() {
  double time = settleTime;
  glide g{rotation, speed};
  for (; !g.over(); time += frame) g.step(frame, lowest());
  wanted = angleOf(slotAt(g.rotation));
  stiffness = 5.5 / time;
}

nhoodWheel::news nhoodWheel::step(double seconds) {
  const news n = advance(seconds);
  if (held) {
    slack *= .6;
    shown = wanted + slack;
  } else {
    swing(seconds);
  }
  return n;
}

nhoodWheel::news nhoodWheel::advance(double seconds) {
  switch (now) {
    case states::resting: break;
    case states::dragging:
      recent.insert(recent.begin(), rotation);
      if (recent.size() > 3) recent.pop_back();
      break;
    case states::gliding: {
      glide g{rotation, speed};
      if (!g.over()) {
        g.step(seconds, lowest());
        rotation = g.rotation, speed = g.speed;
        break;
      }
      chosenSlot = slotAt(rotation);
      if (!held) wanted = angleOf(chosenSlot);
      from = rotation;
      elapsed = 0;
      now = states::settling;
      return news::chosen;
    }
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

/// Like a weight on a spring that just does not swing back.
void nhoodWheel::swing(double seconds) {
  const double away = shown - wanted, push = (pace + stiffness * away) * seconds, left = std::exp(-stiffness * seconds);
  shown = wanted + (away + push) * left;
  pace = (pace - stiffness * push) * left;
  if (std::abs(shown - wanted) < .002 && std::abs(pace) < .05) shown = wanted, pace = 0;
}

double nhoodWheel::seen() const {
  const double inside = std::clamp(shown, lowest(), 0.);
  return inside + 2 * std::tanh((shown - inside) / 8);
}
