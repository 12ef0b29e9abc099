/*
 * Derives stage time from a count of frames, and the wall clock either from the system or, once
 * simulated, from that same count. It also converts between seconds and local dates. The dice
 * below are separate from time and depend on their seed alone.
 */
#include "stage/clock.h"
#include <chrono>
#include <limits>

namespace stage {

namespace {
long long frames = 0;
bool pretended = false;
double pretendedBegin = 0;
}  // namespace

namespace clock {

double now() { return static_cast<double>(frames) * frameTime; }
long long frame() { return frames; }
void nextFrame() { ++frames; }

double wallExact() {
  if (pretended) return pretendedBegin + now() / 1000;
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}
// A sum of frame times may fall a hair short of a whole second, and the cast would then show the
// second before.
std::int64_t wall() { return static_cast<std::int64_t>(wallExact() + 1e-6); }

void simulate(double seconds) {
  pretended = true;
  // Stores the wall time of frame 0: simulate(1000) at frame 60 keeps 998, and 30 frames later the
  // clock shows 1001.
  pretendedBegin = seconds - now() / 1000;
}
bool simulated() { return pretended; }
void shift(double seconds) { pretendedBegin += seconds; }

std::tm local(std::int64_t seconds) {
  const std::time_t t = seconds;
  std::tm out{};
  localtime_r(&t, &out);
  return out;
}

std::string format(const char* form, std::int64_t seconds) {
  const std::tm t = local(seconds);
  char text[200];
  // A result that doesn't fit gives length 0 and so an empty string.
  return {text, std::strftime(text, sizeof text, form, &t)};
}

std::int64_t parse(const std::string& text) {
  std::tm t{};
  const char* end = strptime(text.c_str(), "%Y-%m-%d", &t);
  if (!end) return 0;
  if (*end == 'T' || *end == ' ') end = strptime(end + 1, "%H:%M", &t);
  if (end && *end == ':') end = strptime(end + 1, "%S", &t);
  if (!end || *end) return 0;
  // Lets mktime find out whether summer time holds on that date.
  t.tm_isdst = -1;
  return std::mktime(&t);
}

void reset() {
  frames = 0;
  pretended = false;
}

}  // namespace clock

void dice::reseed(std::uint64_t seed) {
  for (auto& s : state) {  // spreads any seed, also 0, over the whole state
    seed += 0x9e3779b97f4a7c15;
    std::uint64_t z = seed;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    s = z ^ (z >> 31);
  }
}

std::uint64_t dice::bits() {
  auto turn = [](std::uint64_t v, int k) { return (v << k) | (v >> (64 - k)); };
  // Both values come from the old state; another order of steps would change the sequence.
  const std::uint64_t out = turn(state[1] * 5, 7) * 9, t = state[1] << 17;
  state[2] ^= state[0];
  state[3] ^= state[1];
  state[1] ^= state[2];
  state[0] ^= state[3];
  state[2] ^= t;
  state[3] = turn(state[3], 45);
  return out;
}

// 53 bits fit a double exactly, so the largest result stays below 1.
double dice::unit() { return static_cast<double>(bits() >> 11) * 0x1p-53; }

long long dice::whole(long long low, long long high) {
  if (high <= low) return low;
  const auto span = static_cast<std::uint64_t>(high) - static_cast<std::uint64_t>(low) + 1;
  // The full 64-bit range wraps the span to 0.
  if (span == 0) return static_cast<long long>(bits());
  // Draws beyond the last whole multiple are repeated, so that no number is favoured. If the
  // maximum were 15 and the span 6, 12 to 15 would be thrown again.
  const auto limit = std::numeric_limits<std::uint64_t>::max() - std::numeric_limits<std::uint64_t>::max() % span;
  std::uint64_t b = bits();
  while (b >= limit) b = bits();
  return static_cast<long long>(static_cast<std::uint64_t>(low) + b % span);
}

dice& random() {
  static dice d;
  return d;
}

}  // namespace stage
