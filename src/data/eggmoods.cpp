#include "data/eggmoods.h"
#include "data/eggbody.h"

namespace {

constexpr std::array<std::string_view, 12> eyes = {"open",      "closed", "sad",     "angry", "sleepy", "dizzy",
                                                   "surprised", "happy",  "content", "shut",  "hyper",  "opened"};
constexpr std::array<std::string_view, 14> mouths = {"smile",     "sad",    "normal", "angry",     "disgruntled",
                                                     "opensmile", "eating", "full",   "surprised", "confused",
                                                     "cute",      "tongue", "hit",    "undefined"};

struct moodFile {
  std::map<std::string, std::array<std::string, 3>> moods;
  std::map<std::string, std::map<std::string, std::string>> tierExpressions;
  template <class F>
  void fields(F& f) {
    f("moods", moods);
    f("tierExpressions", tierExpressions);
  }
};

struct moodTables {
  std::map<std::string, eggMood, std::less<>> moods;
  std::map<std::string, eggMood, std::less<>> food, mood, energy;
  std::vector<std::string> list;
} tables;

template <class State, std::size_t n>
State stateOf(const std::array<std::string_view, n>& names, const std::string& name, const std::string& where) {
  const auto it = std::find(names.begin(), names.end(), name);
  if (it == names.end()) throw dataError(where, "\"" + name + "\" is no state of this part of the face");
  return static_cast<State>(it - names.begin());
}

constexpr const char* file = "data/moods.json";

}  // namespace

void loadMoods() {
  moodTables t;
  const auto from = readData<moodFile>(file);
  for (auto& [name, parts] : from.moods) {
    const std::string where = std::string(file) + ".moods." + name;
    t.moods[name] = {stateOf<eyestate>(eyes, parts[0], where), stateOf<eyestate>(eyes, parts[1], where),
                     stateOf<mouthstate>(mouths, parts[2], where)};
    t.list.push_back(name);
  }
  for (auto& [stat, tiers] : from.tierExpressions) {
    const std::string where = std::string(file) + ".tierExpressions." + stat;
    if (stat != "food" && stat != "mood" && stat != "energy") throw dataError(where, "is no stat with a face");
    auto& faces = stat == "food" ? t.food : stat == "mood" ? t.mood : t.energy;
    for (auto& [tier, mood] : tiers) {
      if (!t.moods.contains(mood)) throw dataError(where + "." + tier, "\"" + mood + "\" is no mood");
      faces[tier] = t.moods[mood];
    }
  }
  tables = std::move(t);
}

const eggMood* findMood(std::string_view name) {
  const auto it = tables.moods.find(name);
  return it == tables.moods.end() ? nullptr : &it->second;
}

const std::vector<std::string>& moodlist() { return tables.list; }

const std::string& tierOf(const StatSpec& stat, double value) {
  static const std::string none;
  const std::string* tier = stat.tiers.empty() ? &none : &stat.tiers[0].tierName;
  for (auto& t : stat.tiers) {
    if (t.val < value) break;
    tier = &t.tierName;
  }
  return *tier;
}

const eggMood* tierExpression(eggstat stat, std::string_view tier) {
  const auto& faces = stat == eggstat::food ? tables.food : stat == eggstat::mood ? tables.mood : tables.energy;
  const auto it = faces.find(tier);
  return it == faces.end() ? nullptr : &it->second;
}
