// The player's way through the badges, `APP->achievements`: it finishes tasks, keeps their rewards until they are
// collected, and runs one timed challenge at a time. All that lasts stands in the user's record.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include "badges/achievementdata.h"
#include "stage/clock.h"
#include "stage/life.h"

class badgeCounter;
class rewardShow;

class addonAchievementTracker : public stage::life {
 public:
  addonAchievementTracker();

  /// One more than the badge has tasks, once it is complete.
  int getActiveTaskIdForBadge(const std::string& badge) const;
  const BadgeTask* getActiveTaskForBadge(const std::string& badge) const;
  int getNumTasksRemainingForBadge(const std::string& badge) const;
  bool isBadgeComplete(const std::string& badge) const { return !getActiveTaskForBadge(badge); }
  /// Seconds since the epoch; 0 for what is not finished. A badge's date is that of its newest finished task.
  std::int64_t getCompletionDateForBadge(const std::string& badge) const;
  std::int64_t getCompletionDateForTask(const std::string& badge, int id) const;

  /// Null before the first one.
  nlohmann::json getProgress(const std::string& badge) const;
  /// Finishes every task whose goal the value meets. Nothing counts before the first play is over.
  void updateProgress(const std::string& badge, nlohmann::json value);
  /// From 0 to 1. Without an id it looks at the active task, and first finishes it if it has met its goal.
  double getProgressPercentForBadge(const std::string& badge, std::optional<int> id = {});

  bool isBadgeWaitingForRewardCollection(const std::string& badge, std::optional<int> id = {}) const;
  /// The first task whose rewards wait, else the active one.
  int getWaitingRewardsTaskIdForBadge(const std::string& badge) const;
  const BadgeTask* getWaitingRewardsTaskForBadge(const std::string& badge) const;
  /// Pays them into the player's default house.
  void collectRewards(const std::string& badge, int id);

  ChallengeRecord getActiveChallenge() const;
  bool isChallenge(const BadgeTask& task) const;
  static bool isChallengeEnabledForTask(const BadgeTask& task);
  bool isTrophyUnlocked() const { return !getActiveChallenge().expiry; }
  bool challengeViewed() const;
  void setChallengeViewed(bool viewed);
  void selectChallenge();
  void onResumeApp() { setupChallengeTimers(); }

  void addTaskListeners();
  void removeTaskListeners();
  /// Tells the platform again of all that is finished.
  void unlockPlatformAchievements() const;

  // For developers; they do nothing for players.
  void debugUnlockTrophy();
  void debugUnlockBadge(const std::string& badge);
  void debugResetBadges();

 protected:
  void onDestroy() override;

 private:
  void begin();
  void collectBadges();
  void finishWhatIsMet(const std::string& badge);
  void taskCompleted(const BadgeTask& task);
  void badgeCompleted(const BadgeTask& last);

  void setupChallengeTimers();
  void watchChallenge();
  void scheduleNotifications() const;

  std::map<std::string, std::shared_ptr<badgeCounter>> counters;  // of the unfinished badges
  bool updateInProgress = false;
  stage::timer challengetimer;
  stage::dice dice;
  const std::shared_ptr<rewardShow> show;
};
