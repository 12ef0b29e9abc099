#include "seasons/hauntingevents.h"
#include "app/app.h"
#include "app/tuning.h"
#include "app/wyndholm.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/events/seasons.h"
#include "data/modelhouse.h"
#include "framework/appconsts.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "stage/clock.h"
#include "stage/notices.h"
#include "ui/popups.h"

using namespace HauntingEvents;

namespace {

/// The timers look at the wall clock so often, for it may jump under the running game.
constexpr double glance = 1000;

struct hauntingRecord {
  std::optional<std::int64_t> nextHauntTime;  // of the running one, while one runs
  bool phantomAdopted = false;
  bool presentDuringEvent = false;  // the player has been told of this one

  template <class F>
  void fields(F& f) {
    f("nextHauntTime", nextHauntTime);
    f("phantomAdopted", phantomAdopted);
    f("presentDuringEvent", presentDuringEvent);
  }
};

hauntingRecord recordOf(const modelHouse& house) {
  hauntingRecord record;
  json tree = partIn(house.more, "haunting");
  recordReader::read(tree, record);
  return record;
}

void keep(modelHouse& house, hauntingRecord record) {
  house.more["haunting"] = recordWriter::write(record);
  saveSoon();
}

std::shared_ptr<modelHouse> hauntedHouse() { return APP->manager->home.houseOfType("haunted"); }

void cancelTimers() {
  APP->session.hauntingTimer.cancel();
  APP->session.hauntEndTimer.cancel();
}

void schedule(modelHouse& house, int delay, int offset) {
  const std::int64_t start = timeNow() + delay + stage::random().whole(1, offset);
  Log::debug("Next haunting newly scheduled for {}", clock::format("%c", start));
  keep(house, {.nextHauntTime = start});
}

/// It is over, or so far ahead that the clock must have been wrong.
bool outOfDate(std::int64_t start) {
  const int longest = std::max({B.HAUNTING_INITIAL_DELAY, B.HAUNTING_ADOPTED_DELAY, B.HAUNTING_VIEWED_DELAY});
  return start < timeNow() - B.HAUNTING_DURATION || start > timeNow() + 2 * (longest + B.HAUNTING_DELAY_OFFSET);
}

void stopHauntingEventCallback() {
  cancelTimers();
  post(evtHauntingEnded{});
  if (const auto house = hauntedHouse()) endHauntingEvent(*house, false, true);
}

void awaitEnd() {
  Log::debug("Setting timer for end of next haunt time");
  APP->session.hauntEndTimer = APP->every(glance, [] {
    if (const auto house = hauntedHouse(); house && !isHauntingEventActive(*house)) stopHauntingEventCallback();
  });
}

void awaitStart() {
  Log::debug("Setting timer for start of next haunt time");
  APP->session.hauntingTimer = APP->every(glance, [] {
    const auto house = hauntedHouse();
    const auto start = house ? recordOf(*house).nextHauntTime : std::nullopt;
    if (start && *start <= timeNow()) setupHauntingTimer(*house);
  });
}

std::weak_ptr<popup> news;  // of the haunting; it waits while a minigame holds popups back

void markTold() {
  const auto house = hauntedHouse();
  if (!house) return;
  auto record = recordOf(*house);
  record.presentDuringEvent = true;
  keep(*house, record);
}

void startHauntingEventCallback(modelHouse& house) {
  Log::debug("Haunting event start callback invoked");
  if (recordOf(house).presentDuringEvent || !news.expired()) {
    Log::debug("Not starting the haunting event because the user was already notified");
    return awaitEnd();
  }
  if (std::ssize(house.eggs) >= modelHouse::basketMax) return endHauntingEvent(house, false, true);
  awaitEnd();
  news = openPopup(popups::Ok, {.title = L("HAUNT_EVENT_STARTED_DIALOG_TITLE"),
                                .body = L("HAUNT_EVENT_STARTED_DIALOG_BODY"),
                                .icon = "art/iap/phantom.png",
                                .onOpened = markTold});
  post(evtHauntingStarted{});
}

}  // namespace

std::int64_t HauntingEvents::timeNow() { return clock::wall() + DEBUG_FORCED_TIME; }

std::optional<moonphases::window> HauntingEvents::getFullMoonStart() {
  if (CONST::SIM() && APP->env == Application::ENV_DEBUG && DEBUG_HAUNT_EVENT)
    return moonphases::window{timeNow(), timeNow() + B.HAUNT_EVENT_HOURS * 3600};
  return moonphases::getFullMoonStart(timeNow());
}

bool HauntingEvents::canSetupHauntingEvent() { return hauntedHouse() != nullptr; }

bool HauntingEvents::isHauntingEventActive(const modelHouse& house) {
  const auto start = recordOf(house).nextHauntTime;
  return start && *start <= timeNow() && *start > timeNow() - B.HAUNTING_DURATION;
}

void HauntingEvents::setupHauntingTimer(modelHouse& house, bool initial) {
  auto& session = APP->session;
  const bool wasRunning = std::exchange(session.hauntSuspended, false);
  const auto record = recordOf(house);
  if (!record.nextHauntTime && !initial) return;
  if (!record.nextHauntTime)
    schedule(house, B.HAUNTING_INITIAL_DELAY, 1);
  else if (outOfDate(*record.nextHauntTime))
    schedule(house, record.phantomAdopted ? B.HAUNTING_ADOPTED_DELAY : B.HAUNTING_VIEWED_DELAY,
             B.HAUNTING_DELAY_OFFSET);
  else
    Log::debug("Next haunting already scheduled for {}", clock::format("%c", *record.nextHauntTime));

  session.hauntingTimer.cancel();
  if (!isHauntingEventActive(house)) {
    awaitStart();
    if (wasRunning) session.hauntEndTimer = APP->after(10, stopHauntingEventCallback);
  } else if (!session.hauntEndTimer.running()) {
    startHauntingEventCallback(house);
  }
}

void HauntingEvents::endHauntingEvent(modelHouse& house, bool adopted, bool quiet) {
  cancelTimers();
  if (const auto late = news.lock()) late->close(true);
  keep(house, {.nextHauntTime = timeNow() - B.HAUNTING_DURATION - 1, .phantomAdopted = adopted});
  setupHauntingTimer(house);
  if (!adopted && !quiet) APP->session.hauntEndTimer = APP->after(1000, stopHauntingEventCallback);
}

void HauntingEvents::scheduleNotifications() {
  Log::debug("schedule haunting event notifications");
  const auto house = hauntedHouse();
  const auto start = house ? recordOf(*house).nextHauntTime : std::nullopt;
  if (!start) return;
  const double wait = static_cast<double>(*start) - wallTime();
  if (wait > 0) notices::schedule(wait, {.alert = L("HAUNT_EVENT_STARTED_DIALOG_BODY"), .badge = 1});
  if (wait + B.HAUNTING_DURATION > 0)
    notices::schedule(wait + B.HAUNTING_DURATION, {.alert = L("HAUNT_EVENT_ENDED_DIALOG_BODY"), .badge = 1});
}

void HauntingEvents::startHauntingNow() {
  const auto house = hauntedHouse();
  if (!house) return;
  cancelTimers();
  keep(*house, {.nextHauntTime = timeNow()});
  setupHauntingTimer(*house);
}
