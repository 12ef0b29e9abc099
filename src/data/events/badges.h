// What the tracker of the badges tells the rest of the game. Tasks are rows of the badge table, which lasts.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

struct BadgeTask;

struct RewardEntry {
  std::string item;  // "coins", "ticket", "lifepotion" or an item's id
  int quantity = 1;

  int count() const { return quantity < 1 ? 1 : quantity; }
  template <class F>
  void fields(F& f) {
    f("item", item);
    f("quantity", quantity);
  }
};

struct ChallengeRecord {
  std::string badge;
  int taskId = 0;
  std::optional<std::int64_t> expiry;  // none: no badge is left, and the trophy is won

  template <class F>
  void fields(F& f) {
    f("badge", badge);
    f("taskId", taskId);
    f("expiry", expiry);
  }
};

/// The task has come nearer to its goal.
struct evtAchievementTaskProgress {
  const BadgeTask* task;
};

struct taskRewards {
  const BadgeTask* task;
  const BadgeTask* nexttask;  // none: the badge has nothing more to do, or to collect
  std::vector<RewardEntry> rewards;
  std::string badge;
  int taskId = 0;
};
struct evtAchievementTaskComplete : taskRewards {};
struct evtAchievementRewardsCollected : taskRewards {};

struct evtAchievementNewChallenge {
  ChallengeRecord challenge;
};
/// The running challenge will soon run out.
struct evtAchievementChallengeWarning {
  ChallengeRecord challenge;
};
