/*
 * Judges an egg's needs against the range around each sweet spot. One function turns every need
 * outside it into a complaint with text and picture; the other counts needs that are off and gives
 * a single yes or no. Both read their values through the same helper, because cleanliness is kept
 * in four zones.
 */
#include "care/comfort.h"
#include "data/modelegg.h"

namespace {
std::vector<double> valuesOf(const modelEgg& egg, eggstat stat) {
  if (stat != eggstat::clean) return {egg.at(stat).value};
  std::vector<double> zones;
  for (int zone = 1; zone <= 4; ++zone) zones.push_back(egg.at(cleanZone(zone)).value);
  return zones;
}
}  // namespace

std::vector<complaint> complaintsOf(const modelEgg& egg) {
  std::vector<complaint> all;
  const auto check = [&](eggstat stat, const std::string& word) {
    const StatSpec& spec = egg.spec(stat);
    // A need without a span between min and max is not judged.
    if (spec.min == spec.max) return;
    const comfortRange range(spec);
    const auto [least, most] = std::ranges::minmax(valuesOf(egg, stat));
    const std::string token = "minigameIneligible" + word, icon = nameOf(stat);
    if (least < range.low)
      all.push_back({token, icon + ".png"});
    else if (most > range.high)
      all.push_back({token + "Over", icon + "over.png"});
  };
  check(eggstat::food, "Food");
  check(eggstat::mood, "Mood");
  check(eggstat::clean, "Clean");
  check(eggstat::energy, "Energy");
  if (egg.hp < egg.bodydata().maxhp / 2) all.push_back({"minigameIneligibleHealth", "health.png"});
  return all;
}

bool inBadWay(const modelEgg& egg) {
  // Exactly half counts as bad here, while complaintsOf asks for less than half: with 5000 of
  // 10000, this goes on and that stays silent.
  if (egg.hp > egg.bodydata().maxhp / 2) return false;
  int off = 0;
  for (eggstat stat : {eggstat::energy, eggstat::mood, eggstat::food})
    off += egg.spec(stat).has() && !comfortRange(egg.spec(stat)).contains(egg.at(stat).value);
  const StatSpec& clean = egg.bodydata().clean;
  double mean = 0;
  // Cleanliness is averaged and has to reach an end of its scale; one dirty zone among clean ones
  // is not enough.
  for (double zone : valuesOf(egg, eggstat::clean)) mean += zone / 4;
  off += clean.min != clean.max && (mean <= clean.min || mean >= clean.max);
  return off >= 2;
}
