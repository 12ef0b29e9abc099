#include "badges/dynamicbadge.h"
#include <numbers>
#include "app/app.h"
#include "badges/addonachievementtracker.h"
#include "badges/badgelook.h"
#include "stage/shape.h"

namespace {

constexpr color PROGRESS_FILL_COLOR{.525f, .871f, .384f};
constexpr double half = dynamicbadge::resolution / 2, starSize = 32;
constexpr double ribbonY = dynamicbadge::frameY + half + 18;

/// A slice of the frame's square, clockwise from twelve o'clock.
std::vector<point> wedge(double progress) {
  const std::vector<point> corners = {{half, -half}, {half, half}, {-half, half}, {-half, -half}};
  if (progress >= 1) return corners;
  std::vector<point> outline = {{0, 0}, {0, -half}};
  for (std::size_t i = 0; i < corners.size(); ++i)
    if (progress > .125 + .25 * double(i)) outline.push_back(corners[i]);
  const double angle = 2 * std::numbers::pi * progress, reach = half * std::numbers::sqrt2;
  outline.push_back(
      {std::clamp(reach * std::sin(angle), -half, half), std::clamp(-reach * std::cos(angle), -half, half)});
  return outline;
}

}  // namespace

dynamicbadge::dynamicbadge(const Args& a) : group({.at = a.at}), badge(a.badge), args(a), fine(a.width > resolution) {
  setScale(a.at.scale * a.width / resolution);
  recreateBadge();
  if (a.ignoreProgress) return;
  const auto refresh = [this](auto& e) {
    if (e.task == task) after(100, [this] { recreateBadge(); });
  };
  hear<evtAchievementTaskProgress>(refresh);
  hear<evtAchievementTaskComplete>(refresh);
  hear<evtAchievementRewardsCollected>(refresh);
}

void dynamicbadge::recreateBadge() {
  auto& tracker = *APP->achievements;
  const int id =
      std::min(args.taskId.value_or(tracker.getWaitingRewardsTaskIdForBadge(badge)), AchievementData::numTasks(badge));
  const state now{id, tracker.getProgressPercentForBadge(badge, id),
                  tracker.isBadgeWaitingForRewardCollection(badge, id)};
  if (std::exchange(shown, now) == now) return;
  task = AchievementData::task(badge, id);
  build();
}

void dynamicbadge::build() {
  clear();
  const bool last = shown.taskId == AchievementData::numTasks(badge), done = shown.progress >= 1;
  const bool untouched = shown.taskId == 1 && shown.progress <= 0, completed = last && done && !shown.waiting;
  const std::string frame = untouched ? "noprogress" : completed ? "completed" : "normal";

  std::vector parts = {add<group>({.at = {.y = frameY}})};
  group& body = *parts.front();
  body.add<image>({.file = badgeArt("bdg_frame_" + frame + "_256"), .fine = fine});
  if (done && !last) body.add<image>({.file = badgeArt("bdg_FrameBg_dimmed"), .fine = fine});
  addIcon(body);
  addStars();
  if (shown.progress > 0 && !completed) parts.push_back(addWedge());
  if (shown.waiting && args.allowCollectIcon) beckon(std::move(parts));
  grey = untouched && args.allowDesaturation ? .8 : 0.;
}

void dynamicbadge::addIcon(group& body) {
  if (!body.add<image>({.file = "art/menus/achievements/badges/" + task->icon, .fine = fine})->missing()) return;
  const color ink{PROGRESS_FILL_COLOR.r * .4f, PROGRESS_FILL_COLOR.g * .4f, PROGRESS_FILL_COLOR.b * .4f};
  addFitted(body, {.text = task->title(), .font = "system bold", .size = 32, .width = 192, .ink = ink}, 80);
}

place dynamicbadge::starPlace(int id) const {
  return {.x = (id - (AchievementData::numTasks(badge) + 1) / 2.) * 1.2 * starSize, .y = ribbonY + starSize / 2};
}

void dynamicbadge::addStars() {
  add<image>({.file = badgeArt("bdg_ribbon_star_small"), .fine = fine, .at = {.y = ribbonY}});
  filledStars.clear();
  for (int id = 1; id <= AchievementData::numTasks(badge); ++id) {
    const auto star = [&](const char* file) {
      return add<image>({.file = badgeArt(file), .fine = fine, .at = starPlace(id)});
    };
    star("icon_star_empty_small");
    const bool earned = id < shown.taskId || (shown.progress >= 1 && !shown.waiting);
    if (id <= shown.taskId) filledStars.push_back(star(earned ? "icon_star_small" : "icon_star_hilight_small"));
  }
}

std::shared_ptr<group> dynamicbadge::addWedge() {
  const auto ring = add<group>({.at = {.y = frameY}});
  makePolygon({.points = wedge(shown.progress), .look = {.fill = PROGRESS_FILL_COLOR}, .at = {.parent = ring}});
  ring->setMask({.file = badgeArt("bdg_frame_progress_mask_256")});
  return ring;
}

/// Each badge has a beat of its own.
void dynamicbadge::beckon(std::vector<std::shared_ptr<group>> bobbing) {
  dice own(std::hash<std::string>()(badge));
  const double rd = double(own.whole(1, 500)), wd = double(own.whole(-12, 12));
  const auto star = add<image>({.file = badgeArt("icon_star_small"), .at = starPlace(shown.taskId)});
  star->every(500 + rd, [it = star.get()] { it->alpha = 1 - it->alpha; });
  star->eachFrame([rd, wd, bobbing = std::move(bobbing)] {
    for (auto& part : bobbing) part->y = frameY + 12 * std::sin((APP->time + rd) / (200 + wd));
  });
}
