#include "seasons/moonphases.h"
#include <chrono>
#include "app/tuning.h"
#include "seasons/localtime.h"

namespace {

constexpr double day = 86400, lunation = 29.530588861;  // seconds, days
constexpr double firstMeanMoon = 16529.1137;            // days since the epoch
constexpr int firstYear[][2] = {{4, 3},  {5, 3},  {6, 2},   {7, 1},   {7, 31},
                                {8, 29}, {9, 27}, {10, 28}, {11, 25}, {12, 24}};

/// Days since the epoch, good to a quarter of an hour: the mean moon, put right for the oval orbits of moon and earth.
double fullMoon(int n) {
  const auto angle = [n](double first, double step) { return (first + step * n) * stage::DEG2RAD; };
  const double sun = angle(88.913, 29.1053567), moon = angle(208.057, 385.81693528);
  return firstMeanMoon + lunation * n - .40614 * std::sin(moon) + .17302 * std::sin(sun) + .01614 * std::sin(2 * moon);
}

/// Of the calendar's full moon number n, counted from 0: the evening that is nearest to it.
std::int64_t opening(int n) {
  using namespace std::chrono;
  if (n < std::ssize(firstYear)) return localTime(2015, firstYear[n][0], firstYear[n][1], 19);
  const year_month_day date{sys_days{days{static_cast<int>(fullMoon(n) - 7. / 24)}}};
  return localTime(int{date.year()}, static_cast<int>(unsigned{date.month()}), static_cast<int>(unsigned{date.day()}),
                   19);
}

/// How many full moons have begun by then.
int begunBy(std::int64_t time) {
  const int nearest = static_cast<int>(std::lround((static_cast<double>(time) / day - firstMeanMoon) / lunation));
  return nearest < 0 ? 0 : nearest + (opening(nearest) <= time ? 1 : 0);
}

std::int64_t fullFor() { return B.HAUNT_EVENT_HOURS * 3600; }

}  // namespace

std::optional<moonphases::window> moonphases::getFullMoonStart(std::int64_t time) {
  const auto start = getLastFullMoonStart(time);
  if (begunBy(time) == 0 || time > start + fullFor()) return {};
  return window{start, start + fullFor()};
}

std::int64_t moonphases::getLastFullMoonStart(std::int64_t time) {
  const int begun = begunBy(time);
  return begun == 0 ? time : opening(begun - 1);
}

std::int64_t moonphases::getNextFullMoonStart(std::int64_t time) { return opening(begunBy(time)); }

std::string moonphases::getCurrentMoonPhase(std::int64_t time) {
  if (getFullMoonStart(time)) return "full";
  const auto next = getNextFullMoonStart(time);
  const auto between = next - getLastFullMoonStart(time) - fullFor(), left = next - time;
  return 3 * left < between ? "first" : 3 * left < 2 * between ? "new" : "last";
}

std::string moonPhase() { return moonphases::getCurrentMoonPhase(stage::clock::wall()); }
