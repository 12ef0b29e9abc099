#include "badges/badgewall.h"
#include "app/app.h"
#include "app/tuning.h"
#include "badges/addonachievementtracker.h"
#include "badges/dialogbadgeinfo.h"
#include "badges/dynamicbadge.h"
#include "ui/addondialog.h"

namespace {
constexpr int columns = 3;
constexpr double scale = .5, WALL_SPACING = 16;
constexpr double w = scale * dynamicbadge::resolution, h = scale * dynamicbadge::fullHeight;
}  // namespace

badgeWall::badgeWall(const Args& a) : scrollview({a.width, a.height, a.height, a.at}), top(a.top) {
  for (auto& [name, tasks] : AchievementData::badges()) {
    badges[name] = content()->add<dynamicbadge>(
        {.badge = name, .allowDesaturation = true, .allowCollectIcon = true, .at = {.scale = scale, .id = name}});
    badges[name]->onTouch([](touch&) { return true; });
  }
  arrange(order());
  hear<scrollTouch>(events(), [this](scrollTouch& e) {
    if (e.at.phase == touch::ended && !e.scrolls) tapped(e.at);
  });
}

std::vector<std::string> badgeWall::order() {
  auto& tracker = *APP->achievements;
  using rank = std::tuple<bool, int, double, std::int64_t, std::string>;
  std::set<rank> ranks;
  for (auto& [name, tasks] : AchievementData::badges()) {
    const double progress = tracker.getProgressPercentForBadge(name);
    if (progress <= 0 && tracker.getActiveTaskIdForBadge(name) == 1)
      ranks.emplace(true, 0, 0, 0, name);
    else
      ranks.emplace(false, tracker.getNumTasksRemainingForBadge(name), -progress,
                    tracker.getCompletionDateForBadge(name), name);
  }
  std::vector<std::string> names;
  for (auto& r : ranks) names.push_back(std::get<std::string>(r));
  return names;
}

void badgeWall::arrange(const std::vector<std::string>& order) {
  const double gap = (width() - columns * w) / 5;
  int n = 0;
  for (auto& name : order) {
    const auto [row, column] = std::pair(n / columns, n % columns);
    badges.at(name)->x = 1.5 * gap + w / 2 + column * (w + gap);
    badges.at(name)->y = top + h / 2 + row * (h + gap);
    ++n;
  }
  setScrollHeight(badges.at(order.back())->y + h / 2 + gap + WALL_SPACING);
}

void badgeWall::tapped(const touch& t) {
  const point began{t.xStart, t.yStart};
  if (toLocal(began).y < top) return;
  auto& tracker = *APP->achievements;
  for (auto& [name, view] : badges) {
    if (!view->contentBounds().contains(began) || !view->contentBounds().contains(t.at())) continue;
    fingers::countOnce(t, B.BUTTON_DELAY_TIME);
    if (tracker.isBadgeWaitingForRewardCollection(name))
      tracker.collectRewards(name, tracker.getWaitingRewardsTaskIdForBadge(name));
    else
      APP->dialogs->open<dialogBadgeInfo>({.badge = name});
    return;
  }
}
