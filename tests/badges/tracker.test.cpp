#include <ranges>
#include "app/analytics.h"
#include "app/events.h"
#include "badges/badgewall.h"
#include "data/events/records.h"
#include "screens/adoption/adoption.h"
#include "stage/notices.h"
#include "withbadges.h"

using stage::post;

TEST_CASE_FIXTURE(withBadges, "one value finishes several tasks; each is paid once, into the default house") {
  const auto castle = APP->manager->getHouseByType("enchanted");
  REQUIRE(castle);
  user().defaultHouse = "enchanted";
  user().challenge = {{"badge", "instaglam"}, {"taskId", 1}, {"expiry", monday + 600}};
  tracker().updateProgress("resureggtion", 3);
  CHECK(active("resureggtion") == 3);
  const auto before = castle->coins, atHome = house->coins;

  for (int twice = 0; twice < 2; ++twice) tracker().collectRewards("resureggtion", 1);
  CHECK(castle->coins == before + 2 * 1000);
  CHECK(house->coins == atHome);
  CHECK(tracker().getProgress("money") == 2000);
  CHECK(tracker().getWaitingRewardsTaskIdForBadge("resureggtion") == 2);

  const int potions = user().lifePotions;
  tracker().updateProgress("graveheart", 5);
  for (int id = 1; id <= 3; ++id) tracker().collectRewards("graveheart", id);
  CHECK(castle->hasItem("bkwilldie"));
  CHECK(user().lifePotions == potions + 1);
  CHECK_FALSE(tracker().isBadgeWaitingForRewardCollection("graveheart"));
}

TEST_CASE_FIXTURE(withBadges, "nothing counts during the first play, and progress of a wrong form counts as none") {
  user().clearSess("tutAll");
  post(evtPhotoTaken{});
  CHECK(tracker().getProgress("instaglam").is_null());

  user().sess("tutAll", "done");
  for (auto& [badge, tasks] : AchievementData::badges())
    user().achievements[badge] = {{"progress", "much"}, {"taskId", -4}, {"rewards", 7}};
  post(evtPhotoTaken{});
  CHECK(tracker().getProgress("instaglam") == 1);
  CHECK(badgeWall::order().front() == "instaglam");
}

TEST_CASE_FIXTURE(withBadges, "what a player did before the badges came is credited once") {
  for (auto* trait : lookupPerst)
    user().encyc.releasedeggs.push_back(std::make_shared<EncyclopediaEntry>(
        EncyclopediaEntry{.instanceid = trait, .eggtype = "normal", .personality = trait, .inzoo = true}));
  user().wyndholm.hearts = 12;
  user().wyndholm.friends = json::parse(R"([{"UN": "a"}, {"UN": "b"}, {"UN": "c"}, 5])");
  user().lifePotions = 2;
  user().setDataTable("mgPattyEgg", {{"roundsCompleted", 11}});
  user().setDataTable("mgEggBalance", {{"mgebBestTime_hard", 179000}});
  house->coins += 20000;
  user().more.erase("viewedAchievements");
  post(evtSavesReplaced{});
  pass(100);
  const std::map<std::string, int> expected = {{"hatcher", 2},      {"normalizer", 2},     {"finespecimen", 3},
                                               {"goodneighbor", 2}, {"resureggtion", 2},   {"eggcathelon", 2},
                                               {"money", 2},        {"gettingstarted", 2}, {"darkencounter", 1}};
  for (auto& row : expected) CHECK_MESSAGE(active(row.first) == row.second, row.first);
  CHECK(tracker().getProgress("eggcathelon")["eggbalance"] == 2);

  user().lifePotions = 0;
  restart(10);
  CHECK(active("resureggtion") == 2);
}

TEST_CASE_FIXTURE(withBadges, "the last task wins the trophy, which lasts, and with it the golden egg") {
  for (auto& [badge, tasks] : AchievementData::badges())
    if (badge != "instaglam") user().achievements[badge] = {{"completionDate", 77}};
  tracker().addTaskListeners();
  CHECK(tracker().getCompletionDateForTask("hatcher", 3) == 77);
  CHECK(tracker().getActiveChallenge().badge == "instaglam");
  CHECK_FALSE(tracker().isTrophyUnlocked());
  house->baskets = {1, 2, 3};
  CHECK_FALSE(adopt(adoptionList().back(), "Midas"));

  analytics::takeLogged();
  tracker().updateProgress("instaglam", 5);
  const auto logged = analytics::takeLogged();
  REQUIRE(logged.size() == 3);
  CHECK(logged[2].starts_with("Golden Trophy Time"));
  CHECK(user().wyndholm.avatarIcon == 501);
  const auto prize = adopt(adoptionList().back(), "Midas");
  CHECK((prize && prize->eggtype == "golden"));
  restart(86400);
  CHECK(tracker().isTrophyUnlocked());
}

TEST_CASE_FIXTURE(withBadges, "a challenge warns once before it runs out, also by a notification") {
  user().challenge = {{"badge", "money"}, {"taskId", 1}, {"expiry", stage::clock::wall() + 7200}};
  tracker().onResumeApp();
  stage::notices::cancelAll();
  post(evtScheduleNotifications{});
  const auto& notes = stage::notices::scheduled();
  REQUIRE(notes.size() >= 2);
  CHECK(notes[0].alert == "Only 30 minutes left for your challenge!");
  CHECK(notes[1].due - notes[0].due == 1800);

  int warnings = 0;
  APP->hear<evtAchievementChallengeWarning>([&] { ++warnings; });
  stage::clock::shift(5390);
  pass(2000);
  CHECK(warnings == 0);
  stage::clock::shift(10);
  pass(3000);
  CHECK(warnings == 1);
}

TEST_CASE_FIXTURE(withBadges, "a task may be the challenge within its days of the year") {
  const std::tuple<const char*, dayOfYear, dayOfYear, bool> cases[] = {{"2026-12-20T12:00:00", {12, 1}, {1, 15}, true},
                                                                       {"2026-01-10T12:00:00", {12, 1}, {1, 15}, false},
                                                                       {"2026-03-31T23:59:59", {3, 1}, {3, 31}, true},
                                                                       {"2026-04-01T00:00:00", {3, 1}, {3, 31}, false}};
  for (auto [now, first, last, open] : cases) {
    stage::clock::simulate(double(stage::clock::parse(now)));
    BadgeTask task;
    task.challenge = {.earlyDate = first, .lateDate = last};
    CHECK(tracker().isChallengeEnabledForTask(task) == open);
  }
}

TEST_CASE_FIXTURE(withBadges, "the wall begins with what is furthest along and ends with the untouched") {
  user().achievements = {{"money", {{"completionDate", 20}}},
                         {"vegetarian", {{"completionDate", 10}}},
                         {"instaglam", {{"progress", 1}}},
                         {"problemegg", {{"progress", {"a", "b"}}}},
                         {"hatcher", {{"progress", {{"x", 4}}}}}};
  std::string first;
  for (auto& badge : badgeWall::order() | std::views::take(5)) first += badge + " ";
  CHECK(first == "vegetarian money problemegg instaglam hatcher ");
}

TEST_CASE_FIXTURE(withBadges, "a new game begins the badges anew") {
  tracker().updateProgress("instaglam", 5);
  APP->manager->clearUserData([] { APP->session.user = APP->manager->currentuser; });
  pass(100);
  user().sess("tutAll", "done");
  post(evtPhotoTaken{});
  CHECK(tracker().getProgress("instaglam") == 1);
  CHECK_FALSE(tracker().isTrophyUnlocked());
}
