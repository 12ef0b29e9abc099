#include "community/invitations/referrals.h"
#include "../game/running.h"
#include "app/tuning.h"
#include "community/invitations/rewardmeter.h"
#include "community/profile.h"
#include "community/visits/buttonticklegift.h"
#include "data/dbtable.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "items/rewardicon.h"
#include "ui/popup.h"

TEST_CASE_FIXTURE(running, "the guest list is taken newest first, and nobody counts twice") {
  const auto now = stage::clock::wall();
  const auto coins = user().coins;
  for (auto address : {"namesake", "first", "second", "waits", "unknown", "again", "renamed"})
    user().pendingInvites.push_back({{"email", address}, {"inviteDate", now}});
  user().pendingInvites.push_back({{"email", "late"}, {"inviteDate", now - B.INVITATION_EXPIRY_SECONDS - 1}});
  user().acceptedInvites.push_back({{"username", "Old"}, {"avatar", 1}, {"inviteNum", 1}});
  user().acceptedInvites.push_back({{"username", "Before"}, {"avatar", 1}, {"inviteNum", 0}, {"email", "Renamed"}});
  B.maxFriendsCount = 2;
  addFriend({.UN = "B"});
  CHECK(guestListIsDue());
  CHECK(takeGuestList(json::parse(R"([7, {"E":"first","D":0,"UN":["A",null,"A2"],"AI":[4]},
    {"E":"second","D":0,"UN":["B"],"AI":[5]}, {"E":"waits","D":"?"}, {"E":"again","D":0,"UN":["Old"]},
    {"E":"late","D":0,"UN":["L"]}, {"E":"renamed","D":0,"UN":["After"]}, {"E":"namesake","D":0,"UN":["A"],"AI":[6]}])")));
  CHECK(user().acceptedInvites == json::parse(R"([{"username":"Old","avatar":1,"inviteNum":1},
    {"username":"Before","avatar":1,"inviteNum":0,"email":"Renamed"},
    {"username":"B","avatar":5,"inviteNum":2,"email":"second"}, {"username":"A","avatar":4,"inviteNum":3,"email":"first"},
    {"username":"A2","avatar":0,"inviteNum":0,"email":"first"},
    {"username":"A","avatar":6,"inviteNum":4,"email":"namesake"}])"));
  CHECK(user().pendingInvites == json::array({{{"email", "waits"}, {"inviteDate", now}}}));
  CHECK(user().coins == coins + 3 * B.REFERRAL_INVITEE_REWARD);
  CHECK((friendList().size() == 2 && friendList()[1].UN != "B"));  // who is a friend already is not added again
  CHECK_FALSE(guestListIsDue());
}

TEST_CASE_FIXTURE(running, "the meter pays every tier once, and tells of each when it is still") {
  const auto meter = make<RewardMeter>();
  CHECK(meter->inviteNumToPixel(0) == 38);
  CHECK(meter->inviteNumToPixel(B.REWARD_TIERS[0].invites) == 80);
  CHECK(meter->pixelToInviteNum(meter->inviteNumToPixel(5)) == doctest::Approx(5));
  auto coins = user().coins;
  for (int n = 1; n <= lastTierInvites() + 1; ++n) user().acceptedInvites.push_back({{"inviteNum", n}});
  meter->onTransitionInDone();
  pass(7000);
  CHECK_FALSE(getActivePopup());
  pass(4000);
  for (auto& tier : B.REWARD_TIERS) {
    CHECK((tier.reward.empty() || rewardFrame(tier.reward) > 0));
    REQUIRE(getActivePopup());
    CHECK(getActivePopup()->body == rewardText(tier));
    getActivePopup()->close();
    pass(1000);
    coins += tier.pays();
  }
  CHECK(getActivePopup()->body == rewardText({}));
  meter->destroy();
  make<RewardMeter>()->onTransitionInDone();
  pass(1000);
  CHECK(user().coins == coins);
}

TEST_CASE_FIXTURE(running, "the time that is left is told in its largest unit") {
  const std::pair<int, std::string> cases[] = {{-90000, "expired"}, {0, "expired"},    {1, "1 second"},
                                               {59, "59 seconds"},  {7199, "1 hour"},  {104400, "1 day"},
                                               {172800, "2 days"},  {120, "2 minutes"}};
  for (auto& [seconds, text] : cases) CHECK(getTimeRemainingText(seconds) == text);
}

TEST_CASE_FIXTURE(running, "an address can't add anything to the mail") {
  CHECK(invitationMail({"jö@a.b?bcc=x,y", "c@d.e"}).starts_with("mailto:j%C3%B6@a.b%3Fbcc%3Dx%2Cy,c@d.e?subject="));
}

TEST_CASE_FIXTURE(running, "a visited egg gives one box in a visit, to the player's own house") {
  for (auto& row : B.visitingGiftItems)
    CHECK_MESSAGE((row.name == "none" || row.name == "ticket" || loadDatabaseForId(row.name)), row.name);
  B.visitingGiftCoinWeights = {{0, 7}, {1, 50}};
  B.visitingGiftItems = {{"none", 0, "dark"}, {"fdsteak", 1, ""}, {"none", 0, "cute"}};
  CHECK(drawVisitingGift().giftBoxType == "dark");

  user().wyndholm.userName = "Tobo";
  const auto home = APP->manager->getHouseByType("standard");
  const auto coins = home->coins;
  const json reply = json::parse(R"({"sharedData":{"houses":[{"_id":"h","housetype":1,
    "eggs":[{"_id":"e","slot":1,"eggtype":2,"name":"Pip"}]}]}})");
  const auto tickle = [] {
    const auto house = APP->manager->getHouseByType("standard");
    const auto box =
        make<ButtonTickleGift>({.egg = house->getEggs().at(0), .house = house, .playing = [] { return true; }});
    box->update();
    house->getEggs().at(0)->adjust(eggstat::mood, B.visitingGiftTickleThreshold);
    for (int frame = 0; frame < 30; ++frame) stage::step();
    box->click({});
    box->destroy();
  };
  REQUIRE(APP->manager->enterVisitMode(reply));
  tickle();
  tickle();
  CHECK(home->coins == coins + 50);
  CHECK(home->hasItem("fdsteak"));
  REQUIRE(APP->manager->enterVisitMode(reply));
  tickle();
  CHECK(home->coins == coins + 100);
}
