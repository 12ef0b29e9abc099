// Badges of houses and yards, coins, the community and play.
#include "app/app.h"
#include "app/events.h"
#include "badges/badgerules.h"
#include "data/eggmanager.h"
#include "data/events/activities.h"
#include "data/events/community.h"
#include "data/events/minigames.h"
#include "data/events/places.h"
#include "data/events/records.h"
#include "data/events/screens.h"
#include "data/events/tutorial.h"
#include "data/housedata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"

namespace {

const auto& ownHouses() { return APP->manager->home.houses; }

void darkencounter(badgeCounter& b) {
  b.hear<evtEggAdopted>([&b](evtEggAdopted& e) {
    // The egg must be a phantom both as bought and as it turned out, in a haunted house, and the
    // event must report a haunting.
    const bool phantom = e.egg->eggtype == "phantom" && e.eggToBuy == "phantom" && e.house->housetype == "haunted";
    if (phantom && e.haunting) b.add();
  });
}

// The record is asked for the egg type alone. The first phantom settles it; without one nothing is
// written and the progress stays as it is.
void collectPhantom(badgeCounter& b, const BadgeTask&) {
  for (auto& entry : b.user().encyc.releasedeggs)
    if (entry->eggtype == "phantom") return b.write(1);
}

// Hands over the number of eggs in the house now instead of adding one for each adoption, so
// calling it again for the same eggs does not inflate the progress.
void countEggs(badgeCounter& b, const modelHouse& house) { b.raiseTo(house.housetype, double(house.eggs.size())); }

void fullhouse(badgeCounter& b) {
  b.hear<evtEggAdopted>([&b](evtEggAdopted& e) { countEggs(b, *e.house); });
}

// task.of names the house type, which is also the key that countEggs writes. Without such a house
// nothing is raised.
void collectEggs(badgeCounter& b, const BadgeTask& task) {
  if (const auto house = APP->manager->getHouseByType(task.of)) countEggs(b, *house);
}

// Both maxima are taken within one yard, but may come from different yards. A yard with two frogs
// and a bird gives 2 kinds and 2 of one kind. The order of the pair matches the two places that
// byPlace reads.
void countCreatures(badgeCounter& b) {
  std::size_t mostKinds = 0, mostOfOne = 0;
  for (auto& [id, house] : ownHouses())
    for (auto& yard : house->backyard) {
      std::map<std::string, std::size_t> kinds;
      for (auto& critter : yard.critters) mostOfOne = std::max(mostOfOne, ++kinds[critter->id]);
      mostKinds = std::max(mostKinds, kinds.size());
    }
  b.write(json::array({mostKinds, mostOfOne}));
}

// A move can change two yards at once, so both events recount everything instead of adjusting the
// old numbers.
void menagerie(badgeCounter& b) {
  b.hear<evtCritterAdded>([&b] { countCreatures(b); });
  b.hear<evtCritterMoved>([&b] { countCreatures(b); });
}

void money(badgeCounter& b) {
  b.hear<evtCoinsUpdated>([&b](evtCoinsUpdated& e) {
    // Spending arrives as a negative number and must not reduce what was earned; coins without a
    // house are not counted.
    if (e.numCoins > 0 && !e.house.empty()) b.add(double(e.numCoins));
  });
}

// Estimates earnings from what each house holds above its starting coins. The floor of 0 applies
// to each house, so one that spent its purse doesn't cancel another: 500 and 100, both started
// with 300, give 200 + 0.
void collectCoins(badgeCounter& b, const BadgeTask&) {
  std::int64_t earned = 0;
  for (auto& [id, house] : ownHouses())
    earned += std::max<std::int64_t>(0, house->coins - house->getHouseData().create.coins);
  b.raiseTo(double(earned));
}

void finespecimen(badgeCounter& b) {
  b.hear<evtEggHearted>([&b](evtEggHearted& e) {
    // Writes the user's total of hearts instead of adding one, the same number that the collecting
    // step writes.
    if (e.username == b.user().wyndholm.userName) b.write(b.user().wyndholm.hearts);
  });
}

void generosity(badgeCounter& b) {
  b.hear<evtEggHearted>([&b](evtEggHearted& e) {
    if (e.username != b.user().wyndholm.userName) b.add();
  });
}

// The friend's name is the key, so adding the same friend again leaves one entry, and bySize
// counts the names. collectFriends must use the same names as keys.
void goodneighbor(badgeCounter& b) {
  b.hear<evtFriendAdded>([&b](evtFriendAdded& e) { b.raiseTo(e.username, 1); });
}

void collectFriends(badgeCounter& b, const BadgeTask&) {
  for (auto& one : b.user().wyndholm.friends)
    if (one.contains("UN") && one["UN"].is_string()) b.raiseTo(one["UN"].get<std::string>(), 1);
}

void problemegg(badgeCounter& b) {
  b.hear<evtEggIrritated>([&b](evtEggIrritated& e) {
    json eggs = b.progress();
    // Only eggs of other houses count, each once: an id already in the list is not added again,
    // since the badge goes by the list's length.
    if (!APP->session.visiting || std::find(eggs.begin(), eggs.end(), e.egg->_id) != eggs.end()) return;
    eggs.push_back(e.egg->_id);
    b.write(std::move(eggs));
  });
}

void eggcathelon(badgeCounter& b) {
  b.hear<evtAchMinigame>([&b](evtAchMinigame& e) {
    // The keys of the badge's starting value in addWorldRules are the list of games that count;
    // other minigames are ignored.
    if (rulesOf(b.badge).empty.contains(e.game)) b.raiseTo(e.game, e.completion);
  });
}

/// By the tables in which the minigames keep their records.
int bestResult(const modelUser& user, const std::string& game) {
  if (game == "pattyegg") return int(numberAt(user.getDataTable("mgPattyEgg"), "roundsCompleted"));
  if (game == "eggbalance") {
    const json table = user.getDataTable("mgEggBalance");
    const auto best = [&](const std::string& level) { return numberAt(table, "mgebBestTime_" + level); };
    // The best time of the three levels, divided by 60000 and cut to a whole number: 150000 gives
    // 2.
    return int(std::max({best("easy"), best("medium"), best("hard")}) / 60000);
  }
  const json table = user.getDataTable("mgRazizuvizav");
  // The table is const, and reading a missing key from a const json is undefined, so the key is
  // checked first.
  if (!table.contains("stats")) return 0;
  // One win with a single guess on whichever level is enough; the result is 1 or 0.
  for (auto& level : table["stats"])
    if (numberAt(level, "fewestGuesses") == 1) return 1;
  return 0;
}

void collectResult(badgeCounter& b, const BadgeTask& task) { b.raiseTo(task.of, bestResult(b.user(), task.of)); }

}  // namespace

void addWorldRules(ruleBook& book) {
  using task = const BadgeTask&;
  book["darkencounter"] = {.eventCallbacks = darkencounter, .collectCallback = collectPhantom};
  book["fullhouse"] = {{{"standard", 0}, {"enchanted", 0}, {"haunted", 0}}, fullhouse, byKey, collectEggs};
  book["menagerie"] = {json::array({0, 0}), menagerie, byPlace, [](badgeCounter& b, task) { countCreatures(b); }};
  book["money"] = {.eventCallbacks = money, .collectCallback = collectCoins};
  book["finespecimen"] = {.eventCallbacks = finespecimen,
                          .collectCallback = [](badgeCounter& b, task) { b.write(b.user().wyndholm.hearts); }};
  book["generosity"] = {.eventCallbacks = generosity, .collectCallback = [](badgeCounter& b, task) {
                          b.write(b.user().wyndholm.heartedEggs.size());
                        }};
  book["goodneighbor"] = {json::object(), goodneighbor, bySize, collectFriends};
  book["problemegg"] = {json::array(), problemegg, bySize};
  // A game added to these keys also needs its own branch in bestResult, or it would be judged by
  // the last table there.
  book["eggcathelon"] = {{{"pattyegg", 0}, {"razizuvizav", 0}, {"eggbalance", 0}}, eggcathelon, byKey, collectResult};
  // Nothing is counted before the first play is over, so whoever is credited has been through it.
  book["gettingstarted"] = {.eventCallbacks = countEach<evtTutorialComplete>,
                            .collectCallback = [](badgeCounter& b, task) { b.add(); }};
  book["instaglam"] = {.eventCallbacks = countEach<evtPhotoTaken>};
}
