// Badges of hatching, death and revival.
#include "app/app.h"
#include "badges/badgerules.h"
#include "data/critterdata.h"
#include "data/eggmanager.h"
#include "data/events/places.h"
#include "data/events/records.h"
#include "data/events/screens.h"
#include "data/modelegg.h"
#include "data/modeluser.h"

namespace {

/// How many eggs have hatched so far, by the key that each has.
template <class F>
json countHatched(F keyOf) {
  // Entries with the same key add up, and the map turns into a JSON object with one number for
  // each key.
  std::map<std::string, int> counts;
  for (auto& entry : badgeCounter::user().encyc.releasedeggs) ++counts[keyOf(*entry)];
  return counts;
}

// Goal and value come from the same pass over the critter table, so a new kind of a classic egg
// raises the goal by itself. A kind hatched five times still adds 1, because contains yields 0 or
// 1.
taskStatus classicKinds(const json& counts) {
  static const std::set<std::string> classic = {"normal", "cloud",  "ghost", "swamp",    "crystal", "fire",
                                                "flower", "dragon", "mood",  "sparkler", "knit"};
  taskStatus kinds{0, 0};
  for (auto& kind : CDAT()) {
    if (!classic.contains(kind.egg)) continue;
    ++kinds.goal;
    kinds.value += counts.contains(kind.id);
  }
  return kinds;
}

// One table of counts serves two sorts of task: a goal of 0 asks for each classic kind once,
// another goal for the total number hatched. The key, egg type followed by personality, must be
// built alike in the handler and the collecting step, and classicKinds looks up kind.id among
// these keys.
badgeRules hatcher() {
  return {json::object(),
          [](badgeCounter& b) {
            b.hear<evtEggHatched>([&b](evtEggHatched& e) { b.addTo(e.egg->eggtype + e.egg->getPersonality()); });
          },
          [](const json& counts, const BadgeTask& task) -> taskStatus {
            if (task.goal == 0) return classicKinds(counts);
            double sum = 0;
            for (auto& n : counts) sum += n.is_number() ? n.get<double>() : 0;
            return {sum, double(task.goal)};
          },
          [](badgeCounter& b, const BadgeTask&) {
            b.write(countHatched([](auto& entry) { return entry.eggtype + entry.personality; }));
          }};
}

// Keeps a set of personalities for each egg type, so hatching the same pair again changes nothing.
// If three kinds in the critter table come from the task's egg and two of them have hatched, the
// status is 2 of 3.
badgeRules normalizer() {
  return {json::object(),
          [](badgeCounter& b) {
            b.hear<evtEggHatched>([&b](evtEggHatched& e) { b.include(e.egg->eggtype, e.egg->getPersonality()); });
          },
          [](const json& sets, const BadgeTask& task) -> taskStatus {
            return {sizeAt(sets, task.of), double(std::ranges::count(CDAT(), task.of, &CritterKind::egg))};
          },
          [](badgeCounter& b, const BadgeTask&) {
            // Begins as an object so that a user without released eggs gets an empty set table and
            // not null.
            json sets = json::object();
            for (auto& entry : b.user().encyc.releasedeggs) sets[entry->eggtype][entry->personality] = true;
            b.write(std::move(sets));
          }};
}

// Counts by personality alone: two eggs of different types with the same personality make 2 under
// one key.
badgeRules perfectnorm() {
  return {
      json::object(),
      [](badgeCounter& b) { b.hear<evtEggHatched>([&b](evtEggHatched& e) { b.addTo(e.egg->getPersonality()); }); },
      byKey,
      [](badgeCounter& b, const BadgeTask&) { b.write(countHatched([](auto& entry) { return entry.personality; })); }};
}

void perfecthatch(badgeCounter& b) {
  b.hear<evtEggHatched>([&b](evtEggHatched& e) {
    if (e.egg->hp >= e.egg->bodydata().maxhp) b.add();
  });
}

// Whole days past the hatch time, rounded down. Created at 0 with a hatchtime of 172800, an egg at
// 400000 is 227200 seconds late, which gives 2. Before the hatch time the result is negative, -1
// even when half a day remains.
double daysOverdue(const modelEgg& egg, double created) {
  return std::floor((wallTime() - created - egg.bodydata().hatchtime) / 86400);
}
double daysOverdue(const modelEgg& egg) { return daysOverdue(egg, egg.originalcreated.value_or(egg.created)); }

badgeRules overcooked() {
  return {.eventCallbacks =
              [](badgeCounter& b) {
                b.hear<evtAchUpdateEgg>([&b](evtAchUpdateEgg& e) {
                  // An egg that is not in the user's own home, or is not saved, must not move the
                  // user's badge.
                  const bool own = APP->manager->home.eggs.contains(e.egg->_id) && !e.egg->noSave;
                  if (own && e.egg->hp > 0 && !e.egg->isLocked()) b.raiseTo(daysOverdue(*e.egg));
                });
                b.hear<evtEggHatched>([&b](evtEggHatched& e) { b.raiseTo(daysOverdue(*e.egg)); });
              },
          .collectCallback =
              [](badgeCounter& b, const BadgeTask&) {
                for (auto& [id, egg] : APP->manager->home.eggs)
                  if (egg->watched() && egg->hp > 0) b.raiseTo(daysOverdue(*egg, egg->created));
              }};
}

}  // namespace

void addHatchingRules(ruleBook& book) {
  static constexpr int firstPotions = 3;
  book["hatcher"] = hatcher();
  book["normalizer"] = normalizer();
  book["perfectnorm"] = perfectnorm();
  book["perfecthatch"] = {.eventCallbacks = perfecthatch};
  book["overcooked"] = overcooked();
  book["graveheart"] = {.eventCallbacks = countEach<evtEggDied>,
                        .collectCallback = [](badgeCounter& b, const BadgeTask&) {
                          // Eggs that can still be revived stand for the deaths that came before
                          // counting began.
                          b.raiseTo(double(APP->manager->revivableEggs.size()));
                        }};
  // Earlier revivals are worked out from the potions gone from the first three: with one left, 3 -
  // 1 = 2.
  book["resureggtion"] = {
      .eventCallbacks = countEach<evtEggResurrected>,
      .collectCallback = [](badgeCounter& b, const BadgeTask&) { b.raiseTo(firstPotions - b.user().lifePotions); }};
}
