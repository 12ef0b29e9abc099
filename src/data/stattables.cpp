#include "data/stattables.h"
#include "app/tuning.h"
#include "data/eggmoods.h"
#include "framework/log.h"

namespace {

constexpr const char* typesFile = "data/eggtypes.json";

struct typeFile {
  std::vector<std::string> lookupTypes;
  std::map<std::string, json> types;
  template <class F>
  void fields(F& f) {
    f("lookupTypes", lookupTypes);
    f("types", types);
  }
};

struct typeTables {
  std::vector<std::string> types;
  std::map<std::string, eggBody> body;
} theTypes;

/// Stops with the place and the reason unless the condition holds.
struct checker {
  std::string where;
  void operator()(bool holds, const std::string& field, const std::string& reason) const {
    if (!holds) throw dataError(where + "." + field, reason);
  }
};

/// Puts what a type names in the place of what the normal one has.
void change(json& all, const json& own, const std::string& where) {
  if (!own.is_object() || !all.is_structured()) {
    all = own;
    return;
  }
  for (auto& [key, value] : own.items()) {
    const std::string at = where + "." + key;
    if (all.is_object()) {
      change(all[key], value, at);
      continue;
    }
    const int n = std::atoi(key.c_str());
    if (n < 1 || n > static_cast<int>(all.size())) throw dataError(at, "is no entry of this list");
    change(all[static_cast<std::size_t>(n - 1)], value, at);
  }
}

template <class T>
bool falls(const std::vector<T>& list) {
  return std::ranges::adjacent_find(list, [](auto& a, auto& b) { return a.val <= b.val; }) == list.end();
}

void checkStat(const StatSpec& s, eggstat stat, const std::string& where) {
  const checker must{where};
  const int last = static_cast<int>(s.steps.size());
  must(s.baseidx > 1 && s.baseidx < last, "baseidx", "needs a step on each side");
  must(falls(s.steps) && s.steps.front().val == s.max && s.steps.back().val == 0, "steps", "should fall from max to 0");
  must(s.base < s.step(s.baseidx - 1).val && s.base > s.step(s.baseidx + 1).val, "base", "lies outside the sweet spot");
  must(s.decay < 0, "decay", "should be below 0");
  for (auto& step : s.steps) {
    must(step.ats > 0, "steps.ats", "should be above 0");
    must(step.att.empty() || statNamed(step.att), "steps.att", "\"" + step.att + "\" is no stat");
  }
  if (stat == eggstat::clean) return;
  must(falls(s.tiers) && s.tiers.front().val == s.max && s.tiers.back().val == 0, "tiers", "should fall from max to 0");
  for (auto& tier : s.tiers)
    must(tierExpression(stat, tier.tierName), "tiers", "\"" + tier.tierName + "\" is no tier with a face");
}

void checkBody(const eggBody& b, const std::string& where) {
  const checker must{where};
  must(b.hatchtime > 0, "hatchtime", "should be above 0");
  must(b.maxhp > 0, "maxhp", "should be above 0");
  // Else a sleeping egg saves up rewards while an absence is caught up.
  must(b.sweettick >= B.sleepEnergyTick, "sweettick",
       "should not be shorter than the sleepEnergyTick of the tuning table");
}

/// A stat that the type does not have.
const StatSpec noStat{.baseidx = 2, .steps = std::vector<StatStep>(3)};

eggBody readBody(const json& tree, const std::string& where) {
  eggBody b;
  fieldReader::read(tree, b, where);
  checkBody(b, where);
  const auto stat = [&](StatSpec& s, eggstat which) {
    if (s.has())
      checkStat(s, which, where + "." + nameOf(which));
    else
      s = noStat;
  };
  stat(b.food, eggstat::food);
  stat(b.mood, eggstat::mood);
  stat(b.clean, eggstat::clean);
  stat(b.energy, eggstat::energy);
  return b;
}

int placeOf(const std::vector<std::string>& list, const std::string& name) {
  const auto it = std::find(list.begin(), list.end(), name);
  return it == list.end() ? 0 : static_cast<int>(it - list.begin()) + 1;
}

}  // namespace

void loadStatTables() {
  loadMoods();
  const auto from = readData<typeFile>(typesFile);
  const std::string where = std::string(typesFile) + ".types";
  const checker must{where};
  must(from.types.contains("normal"), "normal", "is missing");
  typeTables t{.types = from.lookupTypes};
  for (auto& [name, own] : from.types) {
    json whole = from.types.at("normal");
    change(whole, own, where + "." + name);
    t.body[name] = readBody(whole, where + "." + name);
    must(t.body[name].iconid == placeOf(t.types, name), name + ".iconid", "should be the type's place in lookupTypes");
  }
  for (auto& name : t.types) must(t.body.contains(name), name, "is missing");
  theTypes = std::move(t);
}

void checkStatTables() {
  Log::debug("Checking stat tables and lookups");
  int errors = 0;
  for (auto& name : theTypes.types) {
    const int place = placeOf(theTypes.types, name);
    if (theTypes.body.at(name).iconid == place) continue;
    Log::debug("Stat table icon ID for egg type {} doesn't match index {} in lookup table", name, place);
    ++errors;
  }
  Log::debug("Errors found in stat tables: {}", errors);
}

const eggBody* findBody(const std::string& eggtype) {
  const auto it = theTypes.body.find(eggtype);
  return it == theTypes.body.end() ? nullptr : &it->second;
}

const std::vector<std::string>& lookupTypes() { return theTypes.types; }

eggKind lookupEggTypeAndPersonality(const std::string& id) {
  eggKind kind;
  for (std::size_t i = 0; i < theTypes.types.size() && !kind.type; ++i)
    if (id.starts_with(theTypes.types[i])) kind.type = static_cast<int>(i) + 1;
  const auto it = std::find_if(lookupPerst.begin(), lookupPerst.end(), [&](const char* name) {
    const auto at = id.find(name);
    return at != std::string::npos && at > 0;
  });
  if (it != lookupPerst.end()) kind.perst = static_cast<int>(it - lookupPerst.begin()) + 1;
  return kind;
}

std::string idFromEggTypeAndPersonality(eggKind kind) {
  const auto type = static_cast<std::size_t>(kind.type) - 1, perst = static_cast<std::size_t>(kind.perst) - 1;
  if (type >= theTypes.types.size()) return {};
  if (type == 0) return theTypes.types[0];
  return perst < lookupPerst.size() ? theTypes.types[type] + lookupPerst[perst] : std::string();
}
