/*
 * Compares the wall clock with a table of first and last days to tell whether a holiday is on, and
 * plans two Valentine reminders. Dates become seconds through localTime(), so they follow the
 * player's time zone. A user record dated later than the present turns the holidays off.
 */
#include "seasons/holidays.h"
#include "app/app.h"
#include "app/store.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "seasons/localtime.h"
#include "stage/notices.h"

using namespace stage;

namespace {

struct dayOfYear {
  int month, day;
};
struct holiday {
  dayOfYear startsOn, endsOn;
};
const std::map<std::string, holiday> holidays{{"halloween", {{10, 1}, {11, 16}}}, {"valentinesDay", {{2, 1}, {2, 15}}}};

bool clockWasSetBack() {
  if (APP->session.user->updated <= wallTime()) return false;
  Log::debug(
      "Detected that the user set the time back. Disabling all holiday events until their device catches up to the "
      "last known good time.");
  return true;
}

void remind(std::int64_t time, const char* text) {
  // A moment that is past gets no notice: on 5 February the one for the 1st has a negative delay.
  if (const auto delay = time - clock::wall(); delay > 0)
    notices::schedule(static_cast<double>(delay), {.alert = L(text), .badge = 1});
}

}  // namespace

bool isHolidayEventActive(const std::string& name) {
  const auto it = holidays.find(name);
  if (it == holidays.end()) return false;
  // The debug name skips the clock check below, but a name outside the table stays off.
  if (APP->env == Application::ENV_DEBUG && DEBUG_EVENT_NAME) return name == *DEBUG_EVENT_NAME;
  if (clockWasSetBack()) return false;
  const auto [from, to] = it->second;
  const auto now = clock::wall();
  const int year = clock::local(now).tm_year + 1900;
  return localTime(year, from.month, from.day, 12) <= now &&
         now <= localTime(year + (to.month < from.month ? 1 : 0), to.month, to.day, 12);
}

void scheduleHolidayNotifications() {
  constexpr int valentinesDay = 45;  // of the year
  const std::tm today = clock::local(clock::wall());
  const int day = today.tm_yday + 1;
  Log::debug("Schedule Holiday Notifications : {}/{} ({})", today.tm_mon + 1, today.tm_mday, day);
  // 14 February is day 31 + 14 = 45 and keeps the year; the 15th moves on to the next. A stored
  // 2026 asks for 2027 at least.
  const int year = std::max(today.tm_year + 1900 + (day > valentinesDay ? 1 : 0), getLSItem("valentine", 0) + 1);
  remind(localTime(year, 2, 14, 8), "VALENTINE_GIFT_NOTIF");
  remind(localTime(year, 2, 1, 0), "VALENTINE_START_NOTIF");
}
