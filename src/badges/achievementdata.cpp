#include "badges/achievementdata.h"
#include <fmt/format.h>
#include "framework/fields.h"
#include "framework/localizer.h"

namespace {

struct badgeRow {
  std::string icon;
  std::vector<BadgeTask> tasks;
  template <class F>
  void fields(F& f) {
    f("icon", icon);
    f("tasks", tasks);
  }
};

}  // namespace

std::string BadgeTask::text(const char* kind) const {
  std::string name = badge;
  std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::toupper(c); });
  return L(fmt::format("BADGE_{}_{}_{:02}", name, kind, id));
}

const std::map<std::string, std::vector<BadgeTask>>& AchievementData::badges() {
  static const auto all = [] {
    std::map<std::string, std::vector<BadgeTask>> table;
    for (auto& [name, row] : readData<std::map<std::string, badgeRow>>("data/badges.json")) {
      int id = 0;
      for (auto& t : row.tasks) {
        t.badge = name;
        t.icon = row.icon;
        t.id = ++id;
      }
      table[name] = std::move(row.tasks);
    }
    return table;
  }();
  return all;
}

int AchievementData::numTasks(const std::string& badge) {
  const auto it = badges().find(badge);
  return it == badges().end() ? 0 : static_cast<int>(it->second.size());
}

const BadgeTask* AchievementData::task(const std::string& badge, int id) {
  return id >= 1 && id <= numTasks(badge) ? &badges().at(badge)[static_cast<std::size_t>(id) - 1] : nullptr;
}
