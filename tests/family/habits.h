// What kind of player it is, and when the game is opened.
#pragma once
#include <array>
#include <string>
#include <vector>

struct habit {
  std::string name;
  std::vector<double> hours;  // of the visits
  double forgets;             // share of the visits
  double busyDays;            // share of the days without any
  bool travels;               // a weekend in the third week, and ten days in the sixth
  std::array<int, 3> eggs;    // at most: in the castle, at home, in the haunted house; 0 = only a new type
  double plays;               // share of the visits with a minigame
  int journeys;               // players visited on a day
};

/// Throws std::runtime_error for a name that there is not.
const habit& habitNamed(const std::string& name);

struct visit {
  int day = 1;
  double time = 0;                   // wall clock
  bool first = false, last = false;  // of its day
};

/// `begin` is midnight of the first day.
std::vector<visit> calendarOf(const habit& h, double begin, int days, std::uint64_t seed);
