#include "game/transfer.h"
#include "app/social.h"
#include "app/tuning.h"
#include "badges/achievementdata.h"
#include "framework/inspector.h"
#include "running.h"
#include "stage/device.h"
#include "ui/button.h"
#include "ui/popups.h"

TEST_CASE("what a player takes along grows with the badges") {
  freshFolders folders(SOURCE_FOLDER "/assets");
  const auto tier = [](std::map<std::string, int> tasks, int others) {
    return tierForBadges([=](auto& badge) { return tasks.contains(badge) ? tasks.at(badge) : others; });
  };
  CHECK(tier({}, 1) == 1);
  CHECK(tier({}, 7) == 5);
  CHECK(tier({{"gettingstarted", 1}}, 7) == 4);  // one point is missing
  CHECK(tier({}, 2) == 2);
  CHECK(getRewardsFromTier(5).charms == 100);
  CHECK(getRewardsFromTier(0).coins == 1000);
}

TEST_CASE_FIXTURE(running, "the transfer code is made once the community has taken it") {
  for (auto& [badge, tasks] : AchievementData::badges()) user().achievements[badge] = {{"completionDate", 1}};
  APP->performEggFeature();
  CHECK(getLSItem("transferRewardTier", 0) == 5);
  pass(1000);
  CHECK(APP->loading());
  CHECK(user().eggLaunchCIC.empty());
  pass(5000);
  const std::string code = user().eggLaunchCIC;
  CHECK(code.size() == 16);
  CHECK(std::all_of(code.begin(), code.end(), [](unsigned char c) { return std::isdigit(c) || std::isupper(c); }));
  CHECK_FALSE(APP->loading());
  const auto p = getActivePopup();
  REQUIRE(p);

  const auto paper = p->piece("background")->contentBounds();
  const stage::point at{paper.left + 40, paper.centre().y};
  stage::fingers::press(0, at);
  stage::fingers::lift(0);
  CHECK(stage::device::clipboard() == code);
  stage::device::takeAsked();

  // No such page, or no browser: once that has been said, the code can still be copied.
  for (const std::string page : {"https://apps.tumbkin.example/companion", ""}) {
    CAPTURE(page);
    setTuning("eggURLAndroid", page);
    getActivePopup()->piece<button>("buttons.showMeEgg")->trigger();
    pass(1000);
    CHECK(stage::device::takeAsked().empty() == page.empty());
    CHECK(getActivePopup()->title == "Staying at Home");
    getActivePopup()->piece<button>("buttons.ok")->trigger();
    pass(1000);
    CHECK(getActivePopup()->title == p->title);
  }

  restart(60);
  APP->performEggFeature(true);
  pass(1000);
  CHECK(user().eggLaunchCIC == code);
  getActivePopup()->piece<button>("buttons.cancel")->trigger();
  pass(2000);
  CHECK_FALSE(getActivePopup());
}
