#include "badges/rewardshow.h"
#include "app/fonts.h"
#include "badges/addonachievementtracker.h"
#include "badges/badgelook.h"
#include "badges/dynamicbadge.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "items/rewardicon.h"
#include "ui/inks.h"
#include "ui/scrim.h"
#include "ui/sounds.h"

namespace {

constexpr double fadeTime = 100, growTime = 500, starTime = 300, iconTime = 200, restTime = 2000, shrinkTime = 500;
constexpr double speck = .001;
constexpr int mostIcons = 10;  // of one reward

double pictureHeight() { return .7 * AS::screen().height(); }

void addHeading(group& scene, const char* token) {
  constexpr double SHADOW_OFFSET = 3;
  const auto heading = scene.add<group>({});
  heading->says = L(token);
  const auto write = [&](color ink, const place& at) {
    heading->add<label>({.text = L(token), .font = face::BangoPro, .size = 50, .ink = ink, .at = at})
        ->shrinkTo(AS::w90);
  };
  write(inks::text, {.x = SHADOW_OFFSET * .5, .y = SHADOW_OFFSET * .866});
  write(badgeInks::yellow, {});
  followWindow(*heading, [it = heading.get()](const box& window) { it->y = it->height() - window.height() / 2; });
}

std::shared_ptr<node> addBadge(group& scene, const taskRewards& of) {
  const auto badge =
      scene.add<dynamicbadge>({.badge = of.badge, .taskId = of.taskId, .width = 1024, .ignoreProgress = true});
  node& star = *badge->filledStars.back();
  const double home = star.y;
  star.toFront();
  star.visible = false;
  star.after(growTime, [&star, home] {
    star.visible = true;
    star.y = home + AS::h50;
    star.setScale(9);
    star.move(star, {.y = home, .scale = 1, .time = starTime});
  });
  return badge;
}

/// It bursts from the picture's top, bounces on the lower edge and flies off: coins to the right, the rest to the left.
void addIcon(const std::shared_ptr<group>& scene, const std::string& item, double delay) {
  const double W = AS::screen().width(), H = AS::screen().height();
  node& icon = *make<rewardicon>({.item = item, .background = false, .at = {.parent = scene}})->ui;
  const double w = icon.width(), h = icon.height();
  icon.y = -pictureHeight() / 2;
  icon.setScale(speck);
  icon.move(icon, {.scale = 1, .time = iconTime, .delay = delay});
  icon.move(icon, {.x = stage::random().between(-.33, .33) * W, .time = 400, .delay = delay});
  icon.move(icon, {.y = (H - h) / 2, .time = 400, .delay = delay, .ease = ease::outBounce});
  icon.move(icon, {.x = item == "coins" ? w / 2 + .9 * W : -(w / 2 + .6 * W),
                   .y = -(h / 2 + H),
                   .scale = speck,
                   .time = 400,
                   .delay = delay + 600});
}

}  // namespace

rewardShow::rewardShow() {
  hear<evtAchievementRewardsCollected>([this](taskRewards& e) { queueRewardsCollected(e); });
}

void rewardShow::queueRewardsCollected(const taskRewards& e) {
  rewardsCollected.push_back(e);
  if (rewardsCollected.size() == 1) after(1, [this] { playNextCollectRewardAnimation(); });
}

void rewardShow::keepNewest() {
  if (rewardsCollected.size() > 2) rewardsCollected.erase(rewardsCollected.begin() + 1, rewardsCollected.end() - 1);
}

void rewardShow::onDestroy() {
  if (scene) scene->destroy();
}

void rewardShow::playNextCollectRewardAnimation() {
  const taskRewards& now = rewardsCollected.front();
  const bool trophy = APP->achievements->isTrophyUnlocked();
  scene = make<group>({.at = {.alpha = 0, .id = "rewardShow"}});
  followWindow(*scene, [it = scene.get()](const box& window) { it->x = window.centre().x, it->y = window.centre().y; });
  makeScrim(.5, {.parent = scene});
  scene->hitTestable = true;
  addSpinner(*scene, "art/menus/hatch/spinner.png", 1.1 * AS::screen().width());
  addHeading(*scene, trophy         ? "TASKANIM_TROPHY_COMPLETE"
                     : now.nexttask ? "TASKANIM_TASK_COMPLETE"
                                    : "TASKANIM_BADGE_COMPLETE");
  // The picture grows with the window; what bursts from it still lands on the lower edge.
  const auto frame = scene->add<group>({}), ground = scene->add<group>({});
  followWindow(*scene, [frame = frame.get(), ground = ground.get(), high = AS::screen().height()](const box& window) {
    frame->setScale(window.height() / high);
    ground->y = (window.height() - high) / 2;
  });
  const std::shared_ptr<node> picture =
      trophy ? frame->add<image>({.file = badgeArt("icon_trophy_1024"), .fine = true}) : addBadge(*frame, now);
  picture->setScale(speck);
  playSound("harpin");
  move(*scene, {.alpha = 1, .time = fadeTime});
  move(*picture, {.scale = pictureHeight() / picture->height(), .time = growTime});

  double time = growTime + (trophy ? 0 : starTime);
  for (auto& reward : now.rewards)
    for (int i = 0; i < std::min(reward.count(), mostIcons); ++i) addIcon(ground, reward.item, time += iconTime);
  time += restTime;
  move(*picture, {.scale = speck, .time = shrinkTime, .delay = time});
  move(*scene, {.alpha = 0, .time = fadeTime, .delay = time + shrinkTime - fadeTime});
  after(time + shrinkTime + 50, [this] {
    std::exchange(scene, nullptr)->destroy();
    rewardsCollected.pop_front();
    if (!rewardsCollected.empty()) after(1, [this] { playNextCollectRewardAnimation(); });
  });
}
