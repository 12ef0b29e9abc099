#include "app/events.h"
#include "data/critterdata.h"
#include "data/dbtable.h"
#include "data/events/activities.h"
#include "data/events/community.h"
#include "data/events/minigames.h"
#include "data/events/places.h"
#include "data/events/records.h"
#include "data/events/tutorial.h"
#include "egg/watchedegg.h"
#include "withbadges.h"

using stage::post;

namespace {

using deed = std::function<void(int)>;  // is told how often it was done before, for this task
using eggDeed = std::function<void(const std::shared_ptr<modelEgg>&)>;

/// The task is finished by exactly so many deeds, and by none of the near misses before them.
struct way {
  int times;
  deed does;
  std::function<void()> misses = [] {};
};

struct everyTask : withBadges {
  int serial = 0;
  std::string unique() { return "n" + std::to_string(++serial); }

  static eggDeed gets(std::vector<std::string> items) {
    return [items](auto& one) {
      for (auto& id : items) one->applyItem(*loadDatabaseForId(id));
    };
  }
  void bringUp(const eggDeed& life) {
    const auto one = adopted();
    life(one);
    hatch(one);
  }
  way raised(eggDeed rightly, std::vector<eggDeed> wrongly) {
    return {1, [=, this](int) { bringUp(rightly); },
            [=, this] {
              for (auto& life : wrongly) bringUp(life);
            }};
  }

  /// An egg that got all care but one kind.
  static eggDeed without(std::string care) {
    return [care](auto& one) {
      if (care != "wash") gets({"clpowderpuff"})(one);
      if (care != "food") gets({"fdapple"})(one);
      if (care != "tickle") post(evtEggTickled{one});
      if (care != "sleep") post(evtEggAsleep{one});
      post(evtEggAwakened{one, care == "rest"});
    };
  }
  static eggDeed feels(eggstat stat, int bandsOff, double beyond) {
    return [=](auto& one) {
      one->setRaw(stat, one->spec(stat).step(one->spec(stat).baseidx + bandsOff).val + beyond);
      post(evtAchAttributeChange{one, stat});
    };
  }
  way tries(const char* table) {
    const auto& rows = itemRows(table);
    return {int(rows.size()), [&rows, this](int i) {
              for (int twice = 0; twice < 2; ++twice) adopted()->applyItem(*rows[std::size_t(i)]);
            }};
  }
  way fills(const char* type, int missing) {
    return {
        missing, [=, this](int) {
          auto home = APP->manager->getHouseByType(type);
          if (!home) home = APP->manager->createHouse(type);
          post(evtEggAdopted{home, APP->manager->createEgg({.house = home, .basketid = int(home->eggs.size()) + 1})});
        }};
  }
  void settle(const std::string& kind, int yard) {
    house->addCritter(makeCritterData({.id = kind, .egg_id = unique(), .yard = yard}));
  }
  void adoptPhantom(const char* offer, bool haunting) {
    post(
        evtEggAdopted{make<modelHouse>({.housetype = "haunted", .noSave = true}), adopted("phantom"), offer, haunting});
  }
  way plays(const char* game, int result) {
    return {1, [=](int) { post(evtAchMinigame{game, result}); }, [=] { post(evtAchMinigame{game, result - 1}); }};
  }
  void keep(double days) {
    egg->created = wallTime() - egg->bodydata().hatchtime - days * 86400;
    post(evtAchUpdateEgg{egg});
  }
  way keeps(int days) {
    return {1, [=, this](int) { keep(days); }, [=, this] { keep(days - .01); }};
  }
  static std::vector<way> steps(std::vector<int> times, const deed& does) {
    std::vector<way> ways;
    for (int n : times) ways.push_back({n, does});
    return ways;
  }
  /// In one go up to a single unit before the goal, and then that one.
  static std::vector<way> amounts(std::vector<int> more, const std::function<void(int)>& gain) {
    std::vector<way> ways;
    for (int n : more) ways.push_back({1, [=](int) { gain(1); }, [=] { gain(n - 1); }});
    return ways;
  }

  std::map<std::string, std::vector<way>> ways() {
    std::map<std::string, std::vector<way>> all;
    const eggDeed nothing = [](auto&) {};
    const eggDeed quickHatch = [](auto& one) { one->applyItem({.id = "instahatch"}); };
    all["carnivore"] = {raised(gets({"fdchicken", "fdsteak"}), {nothing, gets({"fdchicken", "fdapple"})}),
                        raised(gets({"fdcandy", "fdburger"}), {gets({"fdcandy", "fdapple"})})};
    all["vegetarian"] = {raised(gets({"fdapple", "quickhatchpurple"}),
                                {gets({"quickhatchpurple"}), gets({"fdapple", "fdsushi", "quickhatchrust"})}),
                         raised(gets({"instahatch"}), {quickHatch})};
    all["eggbenezerscrooge"] = {
        raised([](auto& one) { one->applyItem({.cost = 300}); }, {[](auto& one) {
                                                                    one->applyItem({.cost = 301});
                                                                    one->applyItem({.cost = 1});
                                                                  },
                                                                  [](auto& one) { one->more.erase("maxItemCost"); }})};
    for (auto care : {"wash", "tickle", "sleep", "food", "rest"})
      all["noscrubs"].push_back(raised(without(care), {without("nothing"), [](auto& one) { one->more.clear(); }}));
    all["lifeofpain"] = {raised(
        [](auto& one) {
          feels(eggstat::food, -1, 0)(one);
          feels(eggstat::mood, 1, 0)(one);
        },
        {feels(eggstat::food, -1, -1), feels(eggstat::mood, 1, 1)})};
    all["spoiledrotten"] = amounts({10000, 10000, 30000}, [this](int n) { egg->applyItem({.cost = n}); });
    all["hygienehero"] = {tries("hygene"), tries("medicine"), tries("books"), tries("food")};

    all["darkencounter"] = {{1, [this](int) { adoptPhantom("phantom", true); },
                             [this] {
                               adoptPhantom("phantom", false);
                               adoptPhantom("", true);
                             }}};
    all["fullhouse"] = {fills("standard", 5), fills("enchanted", 6), fills("haunted", 6)};
    all["menagerie"] = {{6, [this](int i) { settle(CDAT()[std::size_t(i)].id, 1); }, [this] { settle("firedark", 2); }},
                        {6, [this](int) { settle("firedark", 3); }}};
    all["money"] = amounts({20000, 80000, 400000}, [this](int n) {
      user().adjustCoins(n);
      house->adjustCoins({.coins = n});
      house->adjustCoins({.coins = -n});
    });
    all["finespecimen"] = amounts({3, 7, 40, 50, 900}, [this](int n) {
      user().wyndholm.hearts += n;
      post(evtEggHearted{user().wyndholm.userName, n});
    });
    all["generosity"] = steps({50, 50, 400}, [this](int) {
      post(evtEggHearted{"Mia", 1});
      post(evtEggHearted{user().wyndholm.userName, 1});
    });
    all["goodneighbor"] = steps({3, 7, 40}, [this](int) {
      const evtFriendAdded one{unique()};
      post(one);
      post(one);
    });
    all["problemegg"] = steps({5}, [this](int) {
      post(evtEggIrritated{adopted()});
      const evtEggIrritated theirs{adopted()};
      APP->session.visiting = true;
      post(theirs);
      post(theirs);
      APP->session.visiting = false;
    });
    all["eggcathelon"] = {plays("pattyegg", 10), plays("eggbalance", 3), plays("razizuvizav", 1)};
    all["gettingstarted"] = steps({1}, [](int) { post(evtTutorialComplete{}); });
    all["instaglam"] = steps({5}, [](int) { post(evtPhotoTaken{}); });

    static constexpr std::array classic = {"normal", "cloud",  "swamp", "ghost",    "fire", "crystal",
                                           "flower", "dragon", "mood",  "sparkler", "knit"};
    const auto hatchKind = [this](int type, int trait) {
      hatch(adopted(classic[std::size_t(type)], lookupPerst[std::size_t(trait)]));
    };
    all["hatcher"] = steps({5, 5, 10, 30}, [this](int) { hatch(adopted("yeti")); });
    all["hatcher"].push_back({66, [=](int i) { hatchKind(i / 6, i % 6); }, [=] { hatchKind(0, 0); }});
    for (int type = 0; type < 6; ++type)
      all["normalizer"].push_back({6, [=](int i) { hatchKind(type, i); }, [=] { hatchKind(type, 0); }});
    for (auto trait : {"normal", "cute", "athletic", "nerdy", "pretty", "dark"})
      all["perfectnorm"].push_back({10, [=, this](int) { hatch(adopted("normal", trait)); }});
    all["perfecthatch"] = steps({1, 4, 5}, [=, this](int) {
      bringUp([](auto& one) { one->hp -= 1; });
      bringUp(nothing);
    });
    all["overcooked"] = {keeps(5), keeps(30), keeps(100)};
    all["graveheart"] = steps({1, 2, 2}, [this](int) { post(evtEggDied{egg}); });
    all["resureggtion"] = steps({1, 2, 47}, [this](int) { post(evtEggResurrected{egg}); });
    return all;
  }
};

}  // namespace

TEST_CASE_FIXTURE(everyTask, "each task is finished by the game's events, neither sooner nor later") {
  auto all = ways();
  int driven = 0;
  for (auto& [name, tasks] : AchievementData::badges()) {
    const std::string badge = name;
    CAPTURE(badge);
    REQUIRE(all[badge].size() == tasks.size());
    // The others are complete, so that they hear nothing.
    for (auto& [other, its] : AchievementData::badges()) user().achievements[other] = {{"completionDate", 1}};
    user().achievements.erase(badge);
    tracker().addTaskListeners();
    for (auto& task : tasks) {
      CAPTURE(task.id);
      const way& w = all[badge][std::size_t(task.id) - 1];
      w.misses();
      for (int i = 0; i < w.times - 1; ++i) w.does(i);
      CHECK(active(badge) == task.id);
      w.does(w.times - 1);
      CHECK(active(badge) == task.id + 1);
      CHECK(tracker().isBadgeWaitingForRewardCollection(badge, task.id));
      ++driven;
    }
  }
  CHECK(driven > 0);
}

TEST_CASE_FIXTURE(withBadges, "every task has its texts, and rewards that exist") {
  for (auto& [badge, tasks] : AchievementData::badges())
    for (auto& task : tasks) {
      for (auto& text : {task.title(), task.description(), task.nextStep()}) CHECK(text.find("BADGE_") == text.npos);
      for (auto& rewards : {task.rewards, task.challenge.rewards})
        for (auto& r : rewards)
          CHECK_MESSAGE(
              (r.item == "coins" || r.item == "ticket" || r.item == "lifepotion" || loadDatabaseForId(r.item)), r.item);
    }
}

TEST_CASE_FIXTURE(withBadges, "a piece spoils an egg once, however often it is used; what is taken off is taken back") {
  const auto spent = [&] { return tracker().getProgress("spoiledrotten").value(egg->_id, 0); };
  const auto sponge = loadDatabaseForId("clpowderpuff"), hat = loadDatabaseForId("httiara");
  house->adjustItem(sponge->id, {.count = 2});
  for (int stroke = 0; stroke < 5; ++stroke) egg->applyItem(*sponge);
  CHECK(spent() == sponge->cost);
  house->adjustItem(sponge->id, {.count = -1});
  egg->applyItem(*sponge);
  CHECK(spent() == 2 * sponge->cost);

  for (const bool off : {false, true, false}) egg->applyItem(*hat, {.remove = off});
  CHECK(spent() == 2 * sponge->cost + hat->cost);
  for (int twice = 0; twice < 2; ++twice) egg->applyItem(*hat, {.remove = true});
  CHECK(spent() == 0);
}

TEST_CASE_FIXTURE(withBadges, "the overdue egg of a visited player is not one's own") {
  const auto theirs = adopted();
  theirs->created -= 200 * 86400;
  post(evtAchUpdateEgg{theirs});
  CHECK(active("overcooked") == 1);
}
