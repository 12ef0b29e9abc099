#include "badges/addonachievementtracker.h"
#include "app/app.h"
#include "app/library.h"
#include "badges/badgerules.h"
#include "badges/rewardshow.h"
#include "community/icons.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/events/records.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "data/reward.h"
#include "framework/log.h"

using namespace stage;
using AchievementData::badges;
using AchievementData::numTasks;

namespace {

modelUser& user() { return badgeCounter::user(); }

struct BadgeStateRecord {
  int taskId = 1;
  std::optional<json> progress;
  double lastValue = 0;                                     // of the task that was looked at last
  std::vector<std::int64_t> completionDate;                 // of each finished task
  std::map<std::string, std::vector<RewardEntry>> rewards;  // that wait, by their task's id
  bool waitingForCollection = false;
  json more = json::object();

  template <class F>
  void fields(F& f) {
    f("taskId", taskId);
    f("progress", progress);
    f("lastValue", lastValue);
    f("completionDate", completionDate);
    f("rewards", rewards);
    f("waitingForCollection", waitingForCollection);
  }
};

BadgeStateRecord stateOf(const std::string& badge) {
  BadgeStateRecord state;
  json tree = user().achievements.value(badge, json());
  const int n = numTasks(badge);
  // Older records have one date, for the whole badge.
  if (const double once = numberAt(tree, "completionDate", -1); once >= 0)
    tree["completionDate"] = std::vector(static_cast<std::size_t>(n), once);
  recordReader::read(tree, state);
  state.taskId = std::ssize(state.completionDate) >= n ? n + 1 : std::clamp(state.taskId, 1, n + 1);
  return state;
}

template <class F>
void change(const std::string& badge, F how) {
  BadgeStateRecord state = stateOf(badge);
  how(state);
  user().achievements[badge] = recordWriter::write(state);
}

bool caughtUp() { return user().more.value("viewedAchievements", json()) == true; }

void tellPlatform(const BadgeTask& task) {
  const auto id = task.platformId.find("googleplay");
  if (id != task.platformId.end()) APP->library->unlockAchievement(id->second);
}

/// The player's own, also during a visit; the first one when there is none of the chosen type.
std::shared_ptr<modelHouse> defaultHouse() {
  const auto& home = APP->manager->home;
  const auto chosen = home.houseOfType(user().defaultHouse);
  return chosen || home.housenames.empty() ? chosen : home.houses.at(home.housenames.front());
}

bool forDevelopers(const char* what) {
  if (APP->env <= Application::ENV_BETA) return false;
  Log::debug("ACHIEVEMENTS DEBUG -- {}", what);
  return true;
}

}  // namespace

addonAchievementTracker::addonAchievementTracker()
    : dice(static_cast<std::uint64_t>(clock::wall())), show(make<rewardShow>()) {
  hear<evtSavesReplacing>([this] { removeTaskListeners(); });
  hear<evtSavesReplaced>([this] { begin(); });
  hear<evtCloudsaveOn>([this] { unlockPlatformAchievements(); });
  hear<evtScheduleNotifications>([this] { scheduleNotifications(); });
  begin();
}

void addonAchievementTracker::onDestroy() {
  removeTaskListeners();
  show->destroy();
}

void addonAchievementTracker::begin() {
  if (!user().more.contains("badgeStart")) user().more["badgeStart"] = clock::wall();
  addTaskListeners();
  after(1, [this] {
    if (caughtUp()) return;
    user().more["viewedAchievements"] = true;
    collectBadges();
  });
}

void addonAchievementTracker::addTaskListeners() {
  removeTaskListeners();
  for (auto& [badge, tasks] : badges()) {
    if (isBadgeComplete(badge)) continue;
    APP->AE["bdg_" + badge] = "Badge " + tasks.front().title();
    rulesOf(badge).eventCallbacks(*(counters[badge] = makeFrom<badgeCounter>(badge)));
  }
  setupChallengeTimers();
}

void addonAchievementTracker::removeTaskListeners() {
  for (auto& [badge, counter] : std::exchange(counters, {})) counter->destroy();
}

void addonAchievementTracker::collectBadges() {
  for (auto& [badge, counter] : std::map(counters)) {
    const auto& collect = rulesOf(badge).collectCallback;
    if (!collect) continue;
    for (int id = getActiveTaskIdForBadge(badge); id <= numTasks(badge); ++id)
      collect(*counter, *AchievementData::task(badge, id));
  }
}

// Tasks

int addonAchievementTracker::getActiveTaskIdForBadge(const std::string& badge) const { return stateOf(badge).taskId; }

const BadgeTask* addonAchievementTracker::getActiveTaskForBadge(const std::string& badge) const {
  return AchievementData::task(badge, getActiveTaskIdForBadge(badge));
}

int addonAchievementTracker::getNumTasksRemainingForBadge(const std::string& badge) const {
  return numTasks(badge) + 1 - getActiveTaskIdForBadge(badge);
}

std::int64_t addonAchievementTracker::getCompletionDateForBadge(const std::string& badge) const {
  const auto dates = stateOf(badge).completionDate;
  return dates.empty() ? 0 : dates.back();
}

std::int64_t addonAchievementTracker::getCompletionDateForTask(const std::string& badge, int id) const {
  const auto dates = stateOf(badge).completionDate;
  return id >= 1 && id <= std::ssize(dates) ? dates[static_cast<std::size_t>(id) - 1] : 0;
}

json addonAchievementTracker::getProgress(const std::string& badge) const {
  return stateOf(badge).progress.value_or(json());
}

double addonAchievementTracker::getProgressPercentForBadge(const std::string& badge, std::optional<int> id) {
  const int active = getActiveTaskIdForBadge(badge), n = numTasks(badge);
  const int asked = std::min(id.value_or(active), n);
  if (asked < active) return 1;
  const taskStatus status = statusOf(*AchievementData::task(badge, asked));
  if (!id && status.met()) updateProgress(badge, getProgress(badge));
  return status.met() ? 1 : std::max(0., status.value / status.goal);
}

void addonAchievementTracker::updateProgress(const std::string& badge, json value) {
  if (!user().playedThrough()) return;
  bookSoon([&] {
    change(badge, [&](auto& state) { state.progress = std::move(value); });
    const BadgeTask* task = getActiveTaskForBadge(badge);
    if (!task || updateInProgress) return;
    const taskStatus status = statusOf(*task);
    if (status.value <= stateOf(badge).lastValue && !status.met()) return;
    updateInProgress = true;
    finishWhatIsMet(badge);
    updateInProgress = false;
  });
}

void addonAchievementTracker::finishWhatIsMet(const std::string& badge) {
  while (const BadgeTask* task = getActiveTaskForBadge(badge)) {
    const taskStatus status = statusOf(*task);
    change(badge, [&](auto& state) { state.lastValue = status.value; });
    Log::debug("TASK PROGRESS  : {} ({}/{})", task->title(), status.value, status.goal);
    if (!status.met()) return post(evtAchievementTaskProgress{task});
    Log::debug("BADGE PROGRESS : {} ({}/{})", badges().at(badge).back().title(), task->id, numTasks(badge));
    if (task->id == numTasks(badge)) badgeCompleted(*task);
    taskCompleted(*task);
  }
}

void addonAchievementTracker::badgeCompleted(const BadgeTask& last) {
  Log::debug("BADGE COMPLETE : {}", last.title());
  APP->AT("bdg_" + last.badge);
  for (auto& [badge, tasks] : badges())
    if (badge != last.badge && !isBadgeComplete(badge)) return;
  APP->AT("goldentrophy");
  APP->AT("goldentrophytime", {{"time", clock::wall() - std::llround(numberAt(user().more, "badgeStart"))}});
}

void addonAchievementTracker::taskCompleted(const BadgeTask& task) {
  const bool challenged = isChallenge(task), inTime = challenged && clock::wall() < *getActiveChallenge().expiry;
  auto rewards = inTime ? task.challenge.rewards : std::vector<RewardEntry>();
  rewards.insert(rewards.end(), task.rewards.begin(), task.rewards.end());
  change(task.badge, [&](auto& state) {
    state.taskId = task.id + 1;
    state.completionDate.resize(static_cast<std::size_t>(task.id));
    state.completionDate.back() = clock::wall();
    state.rewards[std::to_string(task.id)] = rewards;
    state.waitingForCollection = true;
  });
  tellPlatform(task);
  if (inTime) Log::debug("** CHALLENGE COMPLETE **");
  if (challenged) selectChallenge();

  const BadgeTask* next = getActiveTaskForBadge(task.badge);
  if (!next)
    if (const auto counter = counters.extract(task.badge)) counter.mapped()->destroy();
  post(evtAchievementTaskComplete{{&task, next, rewards, task.badge, task.id}});
  int& avatar = user().wyndholm.avatarIcon;
  avatar = avatar % trophyMark + (isTrophyUnlocked() ? trophyMark : 0);
}

void addonAchievementTracker::unlockPlatformAchievements() const {
  if (!caughtUp()) return;
  for (auto& [badge, tasks] : badges())
    for (auto& task : tasks)
      if (task.id < getActiveTaskIdForBadge(badge)) tellPlatform(task);
}

// Rewards

bool addonAchievementTracker::isBadgeWaitingForRewardCollection(const std::string& badge, std::optional<int> id) const {
  return stateOf(badge).rewards.contains(std::to_string(id ? *id : getWaitingRewardsTaskIdForBadge(badge)));
}

int addonAchievementTracker::getWaitingRewardsTaskIdForBadge(const std::string& badge) const {
  const BadgeStateRecord state = stateOf(badge);
  int id = 1;
  while (id < state.taskId && !state.rewards.contains(std::to_string(id))) ++id;
  return id;
}

const BadgeTask* addonAchievementTracker::getWaitingRewardsTaskForBadge(const std::string& badge) const {
  return AchievementData::task(badge, getWaitingRewardsTaskIdForBadge(badge));
}

void addonAchievementTracker::collectRewards(const std::string& badge, int id) {
  const BadgeTask* task = AchievementData::task(badge, id);
  const auto house = defaultHouse();
  if (!task || !house || !isBadgeWaitingForRewardCollection(badge, id)) return;
  std::vector<RewardEntry> rewards;
  book([&] {
    change(badge, [&](auto& state) { rewards = state.rewards.extract(std::to_string(id)).mapped(); });
    for (auto& reward : rewards) payReward(reward, house);
  });
  post(evtAchievementRewardsCollected{{task, getWaitingRewardsTaskForBadge(badge), rewards, badge, id}});
}

// For developers

void addonAchievementTracker::debugUnlockBadge(const std::string& badge) {
  if (!forDevelopers("UNLOCK BADGE")) return;
  book([&] {
    while (const BadgeTask* task = getActiveTaskForBadge(badge)) taskCompleted(*task);
  });
}

void addonAchievementTracker::debugUnlockTrophy() {
  if (!forDevelopers("UNLOCK TROPHY")) return;
  book([this] {
    for (auto& [badge, tasks] : badges()) debugUnlockBadge(badge);
  });
  show->keepNewest();
}

void addonAchievementTracker::debugResetBadges() {
  if (!forDevelopers("RESET BADGES")) return;
  user().more.erase("viewedAchievements");
  user().achievements = user().challenge = json::object();
  addTaskListeners();
}
