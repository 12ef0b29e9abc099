// The stage's one clock, the wall clock and the random generator. Nothing else tells the time or throws dice.
#pragma once
#include <cstdint>
#include <ctime>
#include <string>

namespace stage {

/// Frames come exactly 30 a second, whatever the display does.
inline constexpr int framesPerSecond = 30;
inline constexpr double frameTime = 1000.0 / framesPerSecond;

namespace clock {
/// Milliseconds since the stage began, stepping with the frames.
double now();
long long frame();
/// Seconds since the epoch, as the player's watch shows them.
std::int64_t wall();
/// The same with its fraction.
double wallExact();
/// From now on the wall clock starts at `seconds` and runs with the frames: for tests and scripted play.
void simulate(double seconds);
bool simulated();
/// Moves the simulated wall clock under the running game.
void shift(double seconds);
/// Local date and time in the form of strftime.
std::string format(const char* form, std::int64_t seconds);
std::tm local(std::int64_t seconds);
/// "2026-03-10T09:00:00" as local time; 0 when it is no date.
std::int64_t parse(const std::string& text);
void nextFrame();
void reset();
}  // namespace clock

/// A generator that gives the same sequence on every machine and build.
class dice {
 public:
  explicit dice(std::uint64_t seed = 1) { reseed(seed); }
  void reseed(std::uint64_t seed);
  std::uint64_t bits();
  /// A whole number from `low` to `high`, both included.
  long long whole(long long low, long long high);
  /// From 0 up to, but not including, 1.
  double unit();
  double between(double low, double high) { return low + (high - low) * unit(); }
  bool chance(double share) { return unit() < share; }

 private:
  std::uint64_t state[4];
};

/// The generator that the game shares. What must not disturb it has dice of its own.
dice& random();

}  // namespace stage
