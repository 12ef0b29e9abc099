// The game goes to sleep, wakes and ends: it saves, and leaves or takes back its reminders.
#include <fmt/format.h>
#include "app/analytics.h"
#include "app/audio.h"
#include "app/social.h"
#include "app/store.h"
#include "app/train.h"
#include "app/tuning.h"
#include "badges/addonachievementtracker.h"
#include "data/cloudsave.h"
#include "data/eggmanager.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/appconsts.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "game/workings.h"
#include "stage/clock.h"
#include "stage/notices.h"

void Application::onSuspendApp() {
  if (train && train->active()) train->skipTicket(true);
  if (!manager || !session.user)
    return Log::debug("{} not yet initialized when suspending", manager ? "User" : "Manager");

  manager->saveAll();
  session.hauntingTimer.cancel();
  if (session.hauntEndTimer.running()) session.hauntSuspended = true;
  session.hauntEndTimer.cancel();
  social->park();
  if (getLSItem("notifications", 1) == 1)
    manager->scheduleNotifications();
  else
    notices::cancelAll();
  manager->saveAll();  // the reminders have left their times in the session store
}

void Application::onResumeApp() {
  notices::cancelAll();
  if (manager && session.user && !social->unpark() && !session.user->sess("tutAll").is_null() && !session.visiting) {
    sendSharedData();
    const std::string cloud = getLSItem("cloudsave", "");
    if (!CONST::IOS() && !cloud.empty() && !getLSItem("disablesignin", false))
      after(1, [this, cloud] { cloudsave->uploadSaves(cloud); });  // once the eggs have caught up
  }
  audio->retry();
  if (manager && session.user) manager->checkForHauntingWindow();
  if (achievements) achievements->onResumeApp();
}

void Application::onDestroy() {
  own->load.reset();
  own->whenUncovered.clear();
  if (own->seasons) own->seasons->destroy();
  if (achievements) achievements->destroy();
  if (manager) manager->destroy();
  if (social) social->destroy();
  analytics::stop();
  qvApplicationBase::onDestroy();
}

/// One reminder at a time: of the first stage that has not been paid yet.
void Application::scheduleComeBackNotifications() {
  struct stage {
    std::string number;
    int reward, duration;
  };
  const stage stages[] = {{"1", B.notifComeBack1Reward, B.notifComeBack1Duration},
                          {"2", B.notifComeBack2Reward, B.notifComeBack2Duration},
                          {"3", B.notifComeBack3Reward, B.notifComeBack3Duration}};
  for (auto& s : stages)
    if (getLSItem<double>("comeBack" + s.number, 0) > 0) setLSItem("comeBack" + s.number, 0);
  if (session.user->sess("tutAll") != "done") return Log::debug("Tutorial is active, skipping come-back notifications");

  const auto next = std::find_if(std::begin(stages), std::end(stages),
                                 [](auto& s) { return getLSItem<double>("comeBack" + s.number, 0) != -1; });
  if (next == std::end(stages)) return;
  const auto due = clock::wall() + next->duration;
  notices::schedule(next->duration,
                    {.alert = fill(L("notifComeBack" + next->number + "LocalMessage"), {N(next->reward)}),
                     .badge = 1,
                     .custom = {{"comeback", std::stoi(next->number)}}});
  setLSItem("comeBack" + next->number, due);
  Log::debug("Come back {} notification scheduled for {}", next->number, clock::format("%Y/%m/%d %H:%M", due));
}

std::shared_ptr<modelHouse> Application::sessionHouse() {
  if (!session.house) session.house = manager->getHouseByType("standard");
  if (session.house) return session.house;
  Log::fatal("Error: Unable to find valid house");
  throw std::logic_error("Error: Unable to find valid house");
}
