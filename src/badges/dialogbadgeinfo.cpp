#include "badges/dialogbadgeinfo.h"
#include "app/app.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "badges/addonachievementtracker.h"
#include "badges/badgelook.h"
#include "badges/badgerules.h"
#include "badges/dynamicbadge.h"
#include "badges/progressbar.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "items/rewardicon.h"
#include "stage/cover.h"
#include "stage/stage.h"
#include "ui/button.h"

namespace {

// A page is measured from its board's upper left corner.
constexpr double boardWidth = 850, boardHeight = 460, INFO_SPACING = 10;
constexpr double BADGE_OFFSET_LEFT = 53, BADGE_OFFSET_BOTTOM = 242, badgeScale = .85;
constexpr box titleBand{306, 36, 800, 96}, description{306, 108, 800, BADGE_OFFSET_BOTTOM};
constexpr box nextStep{130, 294, 534, 358};
constexpr double PROGRESS_BAR_LEFT = 130, PROGRESS_BAR_TOP = 361, PROGRESS_BAR_BOTTOM = 392;
constexpr double REWARDS_RIGHT = 791, REWARDS_SPACING = 5;
constexpr double RIBBON_LEFT = -3, RIBBON_TOP = 370;
constexpr box opaqueBoard{30, 30, boardWidth - 30, boardHeight - 30};  // within its round corners
constexpr point checkmarkFoot{96, 329};

place middleOf(const box& b) { return {.x = b.centre().x, .y = b.centre().y}; }

void addBoard(group& page, bool done, bool lastDone) {
  const place middle = middleOf({0, 0, boardWidth, boardHeight});
  const std::string kind = lastDone ? "_completed" : done ? "_dimmed" : "";
  if (lastDone) page.add<image>({.file = badgeArt("popup_bdg_description_completed_glow"), .at = middle});
  page.add<cover>({.area = opaqueBoard});
  page.add<image>({.file = badgeArt("popup_bdg_description" + kind), .at = middle});
}

void addBadge(group& page, const BadgeTask& task) {
  page.add<dynamicbadge>({.badge = task.badge,
                          .taskId = task.id,
                          .ignoreProgress = true,
                          .at = {.x = BADGE_OFFSET_LEFT + badgeScale * dynamicbadge::resolution / 2,
                                 .y = BADGE_OFFSET_BOTTOM - badgeScale * dynamicbadge::fullHeight / 2,
                                 .scale = badgeScale}});
}

void addTexts(group& page, const BadgeTask& task) {
  page.add<label>({.text = task.title(), .font = face::BangoPro, .size = 34, .ink = {}, .at = middleOf(titleBand)})
      ->shrinkTo(titleBand.width() - 3 * INFO_SPACING);
  addFitted(page,
            {.text = task.description(),
             .font = face::Andes,
             .size = 26,
             .width = description.width(),
             .ink = badgeInks::dark,
             .at = middleOf(description)},
            description.height());
  const auto step = addFitted(page,
                              {.text = task.nextStep(),
                               .font = face::Andes,
                               .size = 24,
                               .width = nextStep.width(),
                               .align = alignment::left,
                               .ink = badgeInks::dark,
                               .at = {.x = nextStep.left, .y = nextStep.top}},
                              nextStep.height());
  step->anchorX = step->anchorY = 0;
}

void addRewards(const std::shared_ptr<group>& page, const BadgeTask& task, bool done) {
  double right = REWARDS_RIGHT;
  const auto addAll = [&](const std::vector<RewardEntry>& rewards, bool bonus) {
    for (auto& r : rewards) {
      const auto icon = make<rewardicon>(
          {.item = r.item, .quantity = r.count(), .challenge = bonus, .desaturate = done, .at = {.parent = page}});
      icon->x = right - icon->bg->width() / 2;
      icon->y = PROGRESS_BAR_BOTTOM + INFO_SPACING - icon->bg->height() / 2;
      icon->update();
      if (bonus) icon->ui->id = "bonus";
      right -= icon->bg->width() + REWARDS_SPACING;
    }
  };
  if (APP->achievements->isChallenge(task)) addAll(task.challenge.rewards, true);
  addAll(task.rewards, false);
}

void addCompletion(group& page, const BadgeTask& task) {
  const auto ribbon =
      page.add<image>({.file = badgeArt("progress_ribbon_completed"), .at = {.x = RIBBON_LEFT, .y = RIBBON_TOP}});
  ribbon->anchorX = ribbon->anchorY = 0;
  const box band = ribbon->boundsInParent();
  const auto date = page.add<formattedText>(
      {.text = "{" + shortDate(APP->achievements->getCompletionDateForTask(task.badge, task.id)) + "}",
       .font = face::BangoPro,
       .fontSize = 32,
       .fontColor = {},
       .strokeColor = badgeInks::dark,
       .at = {.y = band.centre().y}});
  const auto on = page.add<label>({.text = L("BADGEINFO_COMPLETED_ON"),
                                   .font = face::AndesExtraBold,
                                   .size = 28,
                                   .ink = badgeInks::dark,
                                   .at = {.x = band.left + 1.5 * INFO_SPACING, .y = band.centre().y}});
  on->anchorX = 0;
  on->shrinkTo(band.width() - date->width() - 6 * INFO_SPACING);
  date->x = on->boundsInParent().right + INFO_SPACING + date->width() / 2;
  page.add<image>({.file = badgeArt("popup_checkmark"), .at = {.x = checkmarkFoot.x, .y = checkmarkFoot.y}})->anchorY =
      1;
}

void addProgress(group& page, const BadgeTask& task) {
  const taskStatus status = statusOf(task);
  const auto bar = page.add<progressbar>({.value = status.value, .max = status.goal});
  bar->x = PROGRESS_BAR_LEFT + bar->width() / 2;
  bar->y = PROGRESS_BAR_TOP + bar->height() / 2;
}

}  // namespace

dialogBadgeInfo::dialogBadgeInfo(const Args& a)
    : dialogBase({.title = a.badge}),
      badge(a.badge),
      taskId(std::clamp(a.taskId.value_or(activeTask()), 1, AchievementData::numTasks(badge))),
      pages(gui->add<group>({})) {
  gui->x = AS::w50 - boardWidth / 2;
  followWindow(*this, [this](const box& window) { gui->y = window.centre().y - boardHeight / 2; });

  const auto leave = gui->add<button>({.defaultFile = "art/menus/bcancel.png",
                                       .onRelease = [this] { close("cancel"); },
                                       .at = {.scale = .8, .id = "cancel"}});
  leave->x = boardWidth - leave->contentWidth() / 2 + 15;
  leave->y = leave->contentHeight() / 2 - 15;
  buttons.push_back({"cancel", leave});

  const auto arrow = [this](const std::string& file, const char* name, double edge, int step) {
    return gui->add<button>({.defaultFile = "art/menus/" + file,
                             .onRelease = [this, step] { onNavClick(taskId + step); },
                             .at = {.x = edge, .y = boardHeight / 2, .id = name}});
  };
  bprev = arrow("yellowarrow_left.png", "prevTask", 0, -1);
  bnext = arrow("yellowarrow.png", "nextTask", boardWidth, 1);
  createBody();
}

int dialogBadgeInfo::activeTask() const {
  return std::min(AchievementData::numTasks(badge), APP->achievements->getActiveTaskIdForBadge(badge));
}

void dialogBadgeInfo::createBody() {
  const BadgeTask& task = *AchievementData::task(badge, taskId);
  const int active = activeTask();
  const bool lastDone = taskId == active && APP->achievements->isBadgeComplete(badge);
  const bool done = lastDone || taskId < active;
  page = pages->add<group>({});
  addBoard(*page, done, lastDone);
  addBadge(*page, task);
  addTexts(*page, task);
  addRewards(page, task, done);
  if (done)
    addCompletion(*page, task);
  else
    addProgress(*page, task);
  bnext->visible = taskId < active;
  bprev->visible = taskId > 1;
}

void dialogBadgeInfo::onNavClick(int to) {
  if (!AchievementData::task(badge, to)) return;
  const double time = B.BADGEINFO_CROSSFADE_TIME;
  move(*page, {.alpha = 0, .time = time / 2, .delay = time, .onComplete = [old = page] { old->destroy(); }});
  taskId = to;
  createBody();
  page->alpha = 0;
  move(*page, {.alpha = 1, .time = time});
}
