#include "app/tuning.h"
#include "data/savefiles.h"
#include "framework/localizer.h"
#include "framework/saveformats.h"
#include "running.h"
#include "stage/ciphers.h"
#include "stage/notices.h"
#include "ui/button.h"
#include "ui/popups.h"

namespace {

constexpr double day = 86400;

struct leaving : running {
  std::vector<json> reminders() const {
    std::vector<json> out;
    for (auto& n : stage::notices::scheduled())
      if (n.custom.contains("comeback")) out.push_back(n.custom["comeback"]);
    return out;
  }
  json stamp(int n) const { return getLSItem<json>("comeBack" + std::to_string(n), 0); }
};

}  // namespace

TEST_CASE_FIXTURE(leaving, "who comes back after a reminder is paid, once for each") {
  stage::suspend();
  CHECK(reminders().empty());  // the first lessons are still to come
  stage::resume();
  user().sess("tutAll", "done");

  const int rewards[] = {B.notifComeBack1Reward, B.notifComeBack2Reward, B.notifComeBack3Reward};
  for (int n = 1; n <= 3; ++n) {
    CAPTURE(n);
    stage::suspend();
    CHECK(reminders() == std::vector<json>{n});
    stage::resume();
    CHECK(stage::notices::scheduled().empty());
    restart(1 * day);  // too early
    CHECK_FALSE(getActivePopup());
    const auto coins = user().coins;
    restart(20 * day);
    REQUIRE(getActivePopup());
    CHECK(getActivePopup()->title == "Welcome Back!");
    CHECK(getActivePopup()->body.find(L("thousandsMark")) != std::string::npos);
    CHECK(stamp(n) == -1);
    CHECK(APP->session.timeAway == doctest::Approx(20 * day).epsilon(.001));
    pass(1000);
    getActivePopup()->piece<button>("buttons.ok")->trigger();
    pass(2000);
    CHECK(user().coins == coins + rewards[n - 1]);
  }
  stage::suspend();
  CHECK(reminders().empty());
}

TEST_CASE_FIXTURE(leaving, "a player who wants no notifications gets none") {
  user().sess("tutAll", "done");
  stage::suspend();
  REQUIRE_FALSE(stage::notices::scheduled().empty());
  stage::resume();
  setLSItem("notifications", 0);
  stage::notices::schedule(100, {.alert = "Left over"});
  stage::suspend();
  CHECK(stage::notices::scheduled().empty());
  CHECK(stamp(1) == 0);  // nor is anything promised
}

TEST_CASE_FIXTURE(leaving, "reminders are also left while another window stands in front") {
  stage::post(stage::windowLeft{});
  stage::suspend();
  stage::resume();  // it still does
  CHECK_FALSE(stage::notices::scheduled().empty());
  stage::post(stage::windowEntered{});
  CHECK(stage::notices::scheduled().empty());
}

TEST_CASE_FIXTURE(leaving, "one announcement in a run is enough, and each comes once ever") {
  CHECK(APP->checkForAndDoNotificationMessage());
  pass(1000);
  getActivePopup()->piece<button>("buttons.cancel")->trigger();
  pass(1000);
  CHECK(getLSItem("notifications", 1) == 0);
  CHECK(APP->checkForAndDoOneTimeGift());
  CHECK_FALSE(getActivePopup());
  restart(60);
  CHECK_FALSE(APP->checkForAndDoNotificationMessage());
  CHECK(APP->checkForAndDoOneTimeGift());
  CHECK(getActivePopup());
}

TEST_CASE_FIXTURE(running, "the award for old saves is noted in the step that rewrites them") {
  const std::string file = saveName{"user", user()._id}.file(), record = user().tree().dump();
  endGame();
  const std::string key = overeasy(file, "user").file;
  std::filesystem::remove(documents() / (file + "tmp"));
  REQUIRE(stage::files::write(documents() / file,
                              r2d2("bmN5YyI6eyJyZWxlYX") + "140" + r2d2(stage::ciphers::hmacMd5(record, key)) +
                                  stage::ciphers::encipher(stage::ciphers::kind::rc2, record, key)));
  start();
  CHECK(readSave({"session", ""}).record["Version140Award"] == "show");
}
