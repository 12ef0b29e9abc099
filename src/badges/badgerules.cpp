#include "badges/badgerules.h"
#include "app/app.h"
#include "badges/addonachievementtracker.h"
#include "data/eggmanager.h"
#include "framework/fields.h"

namespace {

json progressOf(const std::string& badge) {
  const json& empty = rulesOf(badge).empty;
  json stored = APP->achievements->getProgress(badge);
  const bool fits = empty.is_number() ? stored.is_number() : stored.type() == empty.type();
  return fits ? stored : empty;
}

/// Whole numbers are saved without a fraction.
json whole(double number) { return std::llround(number); }

}  // namespace

const ruleBook& allBadgeRules() {
  static const ruleBook all = [] {
    ruleBook book;
    addCareRules(book);
    addHatchingRules(book);
    addWorldRules(book);
    for (auto& [name, tasks] : AchievementData::badges())
      if (!book.contains(name)) throw dataError("data/badges.json." + name, "has no rule in badges/rules/");
    return book;
  }();
  return all;
}

const badgeRules& rulesOf(const std::string& badge) { return allBadgeRules().at(badge); }

taskStatus statusOf(const BadgeTask& task) {
  const json progress = progressOf(task.badge);
  if (const auto& own = rulesOf(task.badge).statusCallback) return own(progress, task);
  return {progress.get<double>(), double(task.goal)};
}

modelUser& badgeCounter::user() { return *APP->manager->currentuser; }
json badgeCounter::progress() const { return progressOf(badge); }
void badgeCounter::write(json value) const { APP->achievements->updateProgress(badge, std::move(value)); }
void badgeCounter::add(double amount) const { write(whole(progress().get<double>() + amount)); }

void badgeCounter::raiseTo(double value) const {
  if (value > progress().get<double>()) write(whole(value));
}

void badgeCounter::raiseTo(const std::string& key, double value) const {
  if (const double now = numberAt(progress(), key); value > now) addTo(key, value - now);
}

void badgeCounter::addTo(const std::string& key, double amount) const {
  json map = progress();
  const double sum = std::max(0., numberAt(map, key) + amount);
  map[key] = whole(sum);
  write(std::move(map));
}

void badgeCounter::include(const std::string& key, const std::string& member) const {
  json map = progress();
  json& set = map[key];
  if (!set.is_object()) set = json::object();
  if (set.contains(member)) return;
  set[member] = true;
  write(std::move(map));
}

void badgeCounter::setFlags(const std::vector<bool>& earned) const {
  json flags = progress();
  for (std::size_t i = 0; i < earned.size(); ++i) {
    const bool set = earned[i] || flags[i] == 1;
    flags[i] = set ? 1 : 0;
  }
  write(std::move(flags));
}

double numberAt(const json& map, const std::string& key, double otherwise) {
  const auto it = map.find(key);
  return it != map.end() && it->is_number() ? it->get<double>() : otherwise;
}

double sizeAt(const json& map, const std::string& key) {
  const auto it = map.find(key);
  return it != map.end() && it->is_object() ? double(it->size()) : 0;
}

taskStatus byPlace(const json& progress, const BadgeTask& task) {
  const auto i = static_cast<std::size_t>(task.id) - 1;
  return {i < progress.size() && progress[i].is_number() ? progress[i].get<double>() : 0, double(task.goal)};
}

taskStatus byKey(const json& progress, const BadgeTask& task) {
  return {numberAt(progress, task.of), double(task.goal)};
}

taskStatus bySize(const json& progress, const BadgeTask& task) { return {double(progress.size()), double(task.goal)}; }
