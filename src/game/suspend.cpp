// The game goes to sleep, wakes and ends: it saves, and leaves or takes back its reminders.
#include "app/analytics.h"
#include "app/audio.h"
#include "app/settings.h"
#include "app/social.h"
#include "app/train.h"
#include "badges/addonachievementtracker.h"
#include "data/cloudsave.h"
#include "data/eggmanager.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/appconsts.h"
#include "framework/log.h"
#include "game/workings.h"
#include "stage/notices.h"

void Application::onSuspendApp() {
  if (train && train->active()) train->skipTicketAnim(true);
  if (!manager || !session.user)
    return Log::debug("{} not yet initialized when suspending", manager ? "User" : "Manager");

  manager->saveAll();
  session.hauntingTimer.cancel();
  if (session.hauntEndTimer.running()) session.hauntSuspended = true;
  session.hauntEndTimer.cancel();
  social->park();
  leaveReminders();
  manager->saveAll();  // the reminders have left their times in the session store
}

void Application::leaveReminders() {
  if (remindersOn()) {
    Log::debug("Scheduling notifications");
    manager->scheduleNotifications();
    Log::debug("Done scheduling notifications");
  } else {
    Log::debug("User option notifications is OFF - no notifications scheduled");
    notices::cancelAll();
    scheduleComeBackNotifications();  // takes back what was promised
  }
}

void Application::onResumeApp() {
  if (!own->behind) notices::cancelAll();
  if (manager && session.user && !social->unpark() && !session.user->sess("tutAll").is_null() && !session.visiting) {
    sendSharedData();
    const std::string cloud = cloudCopy();
    if (!CONST::IOS() && !cloud.empty() && !cloudDeclined())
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

std::shared_ptr<modelHouse> Application::sessionHouse() {
  if (!session.house) session.house = manager->getHouseByType("standard");
  if (session.house) return session.house;
  Log::fatal("Error: Unable to find valid house");
  throw std::logic_error("Error: Unable to find valid house");
}
