// How the game's events become the progress of a badge. Each badge has one value for all its tasks: a number, a list or
// a map, which is saved as it is. The rules stand in rules/.
#pragma once
#include "badges/achievementdata.h"
#include "data/record.h"
#include "stage/life.h"

class modelUser;

struct taskStatus {
  double value = 0, goal = 1;
  bool met() const { return value >= goal; }
};

class badgeCounter;

struct badgeRules {
  json empty = 0;  // the progress at first, and in place of a saved one of another form
  std::function<void(badgeCounter&)> eventCallbacks;
  /// Needed only where the progress is not itself the task's value.
  std::function<taskStatus(const json& progress, const BadgeTask&)> statusCallback;
  /// Credits what the saves tell of the time before the badges.
  std::function<void(badgeCounter&, const BadgeTask&)> collectCallback;
};

/// Hears the game for one unfinished badge.
class badgeCounter : public stage::life {
 public:
  explicit badgeCounter(std::string name) : badge(std::move(name)) {}
  const std::string badge;

  json progress() const;
  void write(json progress) const;
  void add(double amount = 1) const;
  /// These raise the progress to the value, and never lower it.
  void raiseTo(double value) const;
  void raiseTo(const std::string& key, double value) const;
  /// `addTo` is for a map of counts, `include` for a map of sets.
  void addTo(const std::string& key, double amount = 1) const;
  void include(const std::string& key, const std::string& member) const;
  /// For a list of flags, one for each task: a flag that is set stays set.
  void setFlags(const std::vector<bool>& earned) const;

  static modelUser& user();
};

using ruleBook = std::map<std::string, badgeRules>;
/// Throws a dataError when a badge of the table has no rule.
const ruleBook& allBadgeRules();
const badgeRules& rulesOf(const std::string& badge);
taskStatus statusOf(const BadgeTask& task);

// For the rules.
void addCareRules(ruleBook& book);
void addHatchingRules(ruleBook& book);
void addWorldRules(ruleBook& book);

/// What is missing or no number counts as `otherwise`.
double numberAt(const json& map, const std::string& key, double otherwise = 0);
double sizeAt(const json& map, const std::string& key);
/// A task's value is the list's entry at its place; the map's entry that it names; the number of entries.
taskStatus byPlace(const json& progress, const BadgeTask& task);
taskStatus byKey(const json& progress, const BadgeTask& task);
taskStatus bySize(const json& progress, const BadgeTask& task);

/// The rule of a badge that counts how often something happens.
template <class E>
void countEach(badgeCounter& b) {
  b.hear<E>([&b] { b.add(); });
}
