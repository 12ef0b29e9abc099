/*
 * Holds the kinds of player and draws their visits from a seed; the same seed gives the same
 * calendar.
 */
#include "habits.h"
#include "stage/clock.h"

const habit& habitNamed(const std::string& name) {
  static const std::vector<habit> all{{"ordinary", {7.5, 12.5, 17.5, 21}, .08, .05, true, {2, 5, 0}, .5, 2},
                                      {"once", {18}, 0, .04, false, {1, 4, 0}, 1, 1},
                                      {"keen", {7, 10, 13, 16, 19, 22}, 0, 0, false, {6, 6, 3}, 1, 5}};
  for (auto& h : all)
    if (h.name == name) return h;
  throw std::runtime_error("the habits are ordinary, once and keen");
}

std::vector<visit> calendarOf(const habit& h, double begin, int days, std::uint64_t seed) {
  stage::dice luck(seed);
  std::vector<visit> all;
  for (int day = 1; day <= days; ++day) {
    const bool travelling = h.travels && (day == 19 || day == 20 || (day >= 36 && day <= 45));
    const bool mayMiss = day > 3 && day % 10 != 0;  // every tenth day is always in the diary
    if (travelling || (mayMiss && luck.chance(h.busyDays))) continue;
    const std::size_t before = all.size();
    // The day's first hour is never forgotten, so all[before] exists below, and a lone visit is
    // both first and last. On day 2 the hour 18 falls 42 hours after begin, give or take half an
    // hour.
    for (const double hour : h.hours)
      if (all.size() == before || !luck.chance(h.forgets))
        all.push_back({day, begin + ((day - 1) * 24 + hour + luck.between(-.5, .5)) * 3600});
    all[before].first = all.back().last = true;
  }
  return all;
}
