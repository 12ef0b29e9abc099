// Badges for the way in which an egg was raised. What an egg has been through is kept in its own record.
#include "app/app.h"
#include "badges/badgerules.h"
#include "data/dbtable.h"
#include "data/dbtypes.h"
#include "data/events/activities.h"
#include "data/events/records.h"
#include "data/events/screens.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "egg/watchedegg.h"

namespace {

double tally(const modelEgg& egg, const char* what, double otherwise = 0) {
  return numberAt(egg.more, what, otherwise);
}

void count(modelEgg& egg, const char* what) {
  const auto times = std::llround(tally(egg, what)) + 1;
  egg.more[what] = times;
}

// A missing key reads as null, which is not equal to true, so an egg without the record counts as
// unmarked.
bool marked(const modelEgg& egg, const char* what) { return egg.more.value(what, json()) == true; }

// An egg that ate nothing fails too: 3 and 0 pass, 3 and 1 fail, 0 and 0 fail.
bool ateOnly(const modelEgg& egg, const char* kind, const char* other) {
  return tally(egg, kind) > 0 && tally(egg, other) == 0;
}

// Carnivore and vegetarian both write these counts, so one meal can count twice. That does no
// harm, as ateOnly asks just for zero or more than zero.
void countMeat(const evtItemUsed& e) { count(*e.egg, e.item.containsMeat ? "meatCount" : "nonMeatCount"); }

void carnivore(badgeCounter& b) {
  b.hear<evtItemUsed>([](evtItemUsed& e) {
    if (e.item.type != DBTypes::FOOD) return;
    countMeat(e);
    count(*e.egg, e.item.isJunkFood ? "junkfoodCount" : "nonJunkfoodCount");
  });
  b.hear<evtEggHatched>([&b](evtEggHatched& e) {
    b.setFlags({ateOnly(*e.egg, "meatCount", "nonMeatCount"), ateOnly(*e.egg, "junkfoodCount", "nonJunkfoodCount")});
  });
}

void vegetarian(badgeCounter& b) {
  b.hear<evtItemUsed>([](evtItemUsed& e) {
    if (e.item.type == DBTypes::FOOD) countMeat(e);
    // An item without a hatchTime reads as 0 and leaves no mark.
    if (e.item.hatchTime.value_or(0) < 0) e.egg->more["hasUsedHatchMeds"] = true;
    // The quick hatch shares its id with a medicine that only gives energy.
    if (e.item.id == "instahatch" && e.item.type != DBTypes::MEDICINE) e.egg->more["hasUsedInstaHatch"] = true;
  });
  b.hear<evtEggHatched>([&b](evtEggHatched& e) {
    b.setFlags({ateOnly(*e.egg, "nonMeatCount", "meatCount"),
                !marked(*e.egg, "hasUsedHatchMeds") && !marked(*e.egg, "hasUsedInstaHatch")});
  });
}

void eggbenezerscrooge(badgeCounter& b) {
  // An egg without a recorded maximum reads as unknown, stays above thrifty through further uses
  // and can't earn the badge. An adopted egg starts at 0: items at 120 and 300 leave 300, which
  // still passes.
  static constexpr double unknown = 999999, thrifty = 300;
  b.hear<evtEggAdopted>([](evtEggAdopted& e) { e.egg->more["maxItemCost"] = 0; });
  b.hear<evtItemUsed>([](evtItemUsed& e) {
    const double dearest = std::max<double>(tally(*e.egg, "maxItemCost", unknown), e.item.cost);
    e.egg->more["maxItemCost"] = dearest;
  });
  b.hear<evtEggHatched>([&b](evtEggHatched& e) {
    if (tally(*e.egg, "maxItemCost", unknown) <= thrifty) b.add();
  });
}

void noscrubs(badgeCounter& b) {
  // The place of a name here is the place of its flag, so order and length must match the five
  // zeros in addCareRules.
  static constexpr std::array counts = {"washCount", "tickleCount", "sleepCount", "feedCount", "wakeOwnCount"};
  b.hear<evtEggAdopted>([](evtEggAdopted& e) {
    for (const char* what : counts) e.egg->more[what] = 0;
  });
  b.hear<evtItemUsed>([](evtItemUsed& e) {
    if (e.item.type == DBTypes::HYGENE) count(*e.egg, "washCount");
    if (e.item.type == DBTypes::FOOD) count(*e.egg, "feedCount");
  });
  b.hear<evtEggTickled>([](evtEggTickled& e) { count(*e.egg, "tickleCount"); });
  b.hear<evtEggAsleep>([](evtEggAsleep& e) { count(*e.egg, "sleepCount"); });
  b.hear<evtEggAwakened>([](evtEggAwakened& e) {
    if (!e.forced) count(*e.egg, "wakeOwnCount");
  });
  b.hear<evtEggHatched>([&b](evtEggHatched& e) {
    std::vector<bool> never;
    // Adoption writes real zeros, so the fallback of -1 fails an egg whose counts were not kept
    // from the start.
    for (const char* what : counts) never.push_back(tally(*e.egg, what, -1) == 0);
    b.setFlags(never);
  });
}

void lifeofpain(badgeCounter& b) {
  b.hear<evtAchAttributeChange>([](evtAchAttributeChange& e) {
    if (e.attr != eggstat::food && e.attr != eggstat::mood) return;
    const StatSpec& s = e.egg->spec(e.attr);
    const double value = e.egg->at(e.attr).value;
    // Step values fall as the index rises, and both bounds are strict: between neighbours at 600
    // and 400, 500 leaves the mark and 600 does not. The mark stays when the value moves on.
    if (s.has() && value < s.step(s.baseidx - 1).val && value > s.step(s.baseidx + 1).val)
      e.egg->more["hitSweetSpot"] = true;
  });
  b.hear<evtEggHatched>([&b](evtEggHatched& e) {
    if (!marked(*e.egg, "hitSweetSpot")) b.add();
  });
}

/// One piece of an item, known by its place in the house's stack: a sponge is paid once, not with every stroke.
struct piece {
  std::string egg, item;
  // Compared by address. Holding the record keeps that address from passing to another stack while
  // it is remembered.
  std::shared_ptr<InventoryRecord> stack;
  int place = 0;
  bool operator==(const piece&) const = default;
};

piece pieceIn(const evtItemUsed& e) {
  const auto stack = APP->session.house ? APP->session.house->getItem(e.item.id) : nullptr;
  return {e.egg->_id, e.item.id, stack, stack ? stack->count : 0};
}

void spoiledrotten(badgeCounter& b) {
  const auto last = std::make_shared<piece>();
  b.hear<evtItemUsed>([&b, last](evtItemUsed& e) {
    const piece used = pieceIn(e);
    // exchange stores the present piece and returns the one before. Ten strokes while the stack
    // stays at 3 add the cost once; a stroke after it drops to 2 adds it again. An item without an
    // id can't be recognised, so each use is charged.
    const bool again = std::exchange(*last, used) == used && !used.item.empty();
    if (!again && e.item.cost > 0) b.addTo(e.egg->_id, e.item.cost);
  });
  b.hear<evtItemRemoved>([&b, last](evtItemRemoved& e) {
    // Forgetting the piece makes the next use of this item count as a new one, now that its cost
    // is taken back.
    if (last->item == e.item.id) *last = {};
    b.addTo(e.egg->_id, -e.item.cost);
  });
}

// The single egg with the highest total decides, not the sum: 200 and 350 give 350.
taskStatus mostSpoiled(const json& totals, const BadgeTask& task) {
  double most = 0;
  for (auto& total : totals)
    if (total.is_number()) most = std::max(most, total.get<double>());
  return {most, double(task.goal)};
}

void hygienehero(badgeCounter& b) {
  b.hear<evtItemUsed>([&b](evtItemUsed& e) {
    // Priceless items are skipped because itemsTried leaves them out of the goal as well; the two
    // conditions must stay alike.
    if (!e.item.id.empty() && e.item.type && !e.item.priceless) b.include(std::to_string(e.item.type), e.item.id);
  });
}

taskStatus itemsTried(const json& sets, const BadgeTask& task) {
  return {sizeAt(sets, std::to_string(DBTypes::named(task.of))),
          double(std::ranges::count_if(itemRows(task.of), [](auto& row) { return !row->priceless; }))};
}

}  // namespace

// A starting value must have the shape its handlers write: an array with one place for each flag,
// or an object for totals and sets under keys.
void addCareRules(ruleBook& book) {
  book["carnivore"] = {json::array({0, 0}), carnivore, byPlace};
  book["vegetarian"] = {json::array({0, 0}), vegetarian, byPlace};
  book["eggbenezerscrooge"] = {.eventCallbacks = eggbenezerscrooge};
  book["noscrubs"] = {json::array({0, 0, 0, 0, 0}), noscrubs, byPlace};
  book["lifeofpain"] = {.eventCallbacks = lifeofpain};
  book["spoiledrotten"] = {json::object(), spoiledrotten, mostSpoiled};
  book["hygienehero"] = {json::object(), hygienehero, itemsTried};
}
