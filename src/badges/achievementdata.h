// The badge table, assets/data/badges.json: each badge is a list of tasks that are finished one after the other.
#pragma once
#include <map>
#include "data/events/badges.h"

struct dayOfYear {
  int month = 1, day = 1;
  template <class F>
  void fields(F& f) {
    f("month", month);
    f("day", day);
  }
};

/// What holds while a task is the challenge.
struct challengeTerms {
  int time = 0;                      // seconds; 0 = picked only when no other task can be
  std::vector<RewardEntry> rewards;  // on top of the task's own
  dayOfYear earlyDate{1, 1}, lateDate{12, 31};
  template <class F>
  void fields(F& f) {
    f("time", time);
    f("rewards", rewards);
    f.maybe("earlyDate", earlyDate);
    f.maybe("lateDate", lateDate);
  }
};

struct BadgeTask {
  std::string badge, icon;
  int id = 0;      // from 1
  std::string of;  // the part of the badge's progress that counts: a house type, a personality, an item table …
  int goal = 0;    // 0 = all that there are
  std::map<std::string, std::string> platformId;
  std::vector<RewardEntry> rewards;
  challengeTerms challenge;

  std::string title() const { return text("TITLE"); }
  std::string description() const { return text("DESCRIPTION"); }
  std::string nextStep() const { return text("NEXTSTEP"); }

  template <class F>
  void fields(F& f) {
    f.maybe("of", of);
    f.maybe("goal", goal);
    f.maybe("platformId", platformId);
    f("rewards", rewards);
    f("challenge", challenge);
  }

 private:
  std::string text(const char* kind) const;
};

namespace AchievementData {
/// By their names. Throws a dataError for a table that does not fit.
const std::map<std::string, std::vector<BadgeTask>>& badges();
/// None for an unknown badge or task.
const BadgeTask* task(const std::string& badge, int id);
int numTasks(const std::string& badge);
}  // namespace AchievementData
