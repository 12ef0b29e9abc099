#include "../game/running.h"
#include "app/tuning.h"
#include "data/events/seasons.h"
#include "data/modelhouse.h"
#include "seasons/hauntingevents.h"
#include "seasons/holidays.h"
#include "stage/notices.h"
#include "ui/popup.h"

using namespace HauntingEvents;

namespace {

void setClock(const char* time) { clock::simulate(static_cast<double>(clock::parse(time))); }

std::string reminders(void (&schedule)()) {
  notices::cancelAll();
  schedule();
  std::string times;
  for (auto& n : notices::scheduled()) times += clock::format("%F %H ", n.due);
  return times;
}

struct haunted : running {
  std::shared_ptr<life> ears = make<life>();
  int started = 0, ended = 0;

  haunted() {
    ears->hear<evtHauntingStarted>([this] { ++started; });
    ears->hear<evtHauntingEnded>([this] { ++ended; });
    setupHauntingTimer(house(), true);
  }
  modelHouse& house() { return *APP->manager->home.houseOfType("haunted"); }
  double wait() { return house().more["haunting"]["nextHauntTime"].get<double>() - wallTime(); }
  bool nextComesAfter(int delay) { return wait() > delay - 5 && wait() <= delay + B.HAUNTING_DELAY_OFFSET; }
  void jump(double seconds) {
    clock::shift(seconds);
    pass(1100);
  }
  void away(double seconds) {
    stage::suspend();
    clock::shift(seconds);
    stage::resume();
    pass(100);
  }
};

}  // namespace

TEST_CASE_FIXTURE(running, "holidays last from noon to noon, unless the clock was set back") {
  for (auto [time, open] :
       std::initializer_list<std::pair<const char*, std::string>>{{"2026-02-01T11:59:59", ""},
                                                                  {"2026-02-01T12:00:00", "valentinesDay"},
                                                                  {"2026-02-15T12:00:00", "valentinesDay"},
                                                                  {"2026-02-15T12:00:01", ""},
                                                                  {"2026-10-01T11:59:59", ""},
                                                                  {"2026-10-01T12:00:00", "halloween"},
                                                                  {"2026-11-16T12:00:00", "halloween"},
                                                                  {"2026-11-16T12:00:01", ""}}) {
    setClock(time);
    for (auto name : {"halloween", "valentinesDay", "easter"})
      CHECK_MESSAGE(isHolidayEventActive(name) == (open == name), std::string(time));
  }
  setClock("2026-10-20T10:00:00");
  user().save(true);
  setClock("2026-10-20T09:59:59");
  CHECK_FALSE(isHolidayEventActive("halloween"));
  setClock("2026-10-20T10:00:00");
  CHECK(isHolidayEventActive("halloween"));
}

TEST_CASE_FIXTURE(running, "reminders are of the next Valentine's Day whose gift is still to be had") {
  for (auto [time, taken, due] : std::initializer_list<std::tuple<const char*, int, std::string>>{
           {"2026-01-10T09:00:00", 2025, "2026-02-01 00 2026-02-14 08 "},
           {"2028-02-14T07:00:00", 0, "2028-02-14 08 "},
           {"2026-02-15T07:00:00", 0, "2027-02-01 00 2027-02-14 08 "},
           {"2026-02-14T07:00:00", 2026, "2027-02-01 00 2027-02-14 08 "}}) {
    setClock(time);
    setLSItem("valentine", taken);
    CHECK(reminders(scheduleHolidayNotifications) == due);
  }
}

TEST_CASE_FIXTURE(running, "the calendar's moon keeps pace with the sky's") {
  using namespace moonphases;
  CHECK(getCurrentMoonPhase(clock::parse("2015-04-03T18:59:59")) == "last");
  CHECK(getCurrentMoonPhase(clock::parse("2015-04-03T19:00:00")) == "full");
  std::string days;
  for (auto time = clock::parse("2015-01-01T00:00:00"); time < clock::parse("2045-01-01T00:00:00");) {
    const auto next = getNextFullMoonStart(time);
    if (!days.empty()) REQUIRE(std::abs(static_cast<double>(next - time) / 86400 - 29.5) < 2);
    days += clock::format("%F ", time = next);
  }
  // The evenings of eclipses of the moon.
  for (auto day : {"2015-09-27", "2018-07-27", "2019-01-20", "2025-09-07", "2029-06-25", "2040-11-18"})
    CHECK_MESSAGE(days.find(day) != std::string::npos, std::string(day));
}

TEST_CASE_FIXTURE(haunted, "a haunting comes and goes by the wall clock, and is announced once") {
  CHECK(wait() == B.HAUNTING_INITIAL_DELAY + 1);
  CHECK(reminders(scheduleNotifications).size() == 28);
  jump(wait() - 5);
  CHECK(started == 0);
  jump(5);
  CHECK((started == 1 && getActivePopup() && isHauntingEventActive(house())));
  CHECK(reminders(scheduleNotifications).size() == 14);

  SUBCASE("it runs out") { jump(B.HAUNTING_DURATION); }
  SUBCASE("while the game sleeps") { away(B.HAUNTING_DURATION); }
  SUBCASE("in a later run") {
    restart(60);
    CHECK(!getActivePopup());
    ears = make<life>();
    ears->hear<evtHauntingEnded>([this] { ended = 1; });
    jump(B.HAUNTING_DURATION);
  }
  SUBCASE("it is turned down") {
    endHauntingEvent(house(), false);
    CHECK(ended == 0);
    pass(1100);
  }
  CHECK((started == 1 && ended == 1));
  pass(500);
  CHECK_FALSE(getActivePopup());  // its news leaves with it
  CHECK(nextComesAfter(B.HAUNTING_VIEWED_DELAY));
  CHECK((APP->session.hauntingTimer.running() && !APP->session.hauntEndTimer.running()));
}

TEST_CASE_FIXTURE(haunted, "an adoption earns the long pause, also after a short absence") {
  jump(wait());
  away(60);
  endHauntingEvent(house(), true);
  pass(1500);
  CHECK(ended == 0);
  CHECK(nextComesAfter(B.HAUNTING_ADOPTED_DELAY));
}

TEST_CASE_FIXTURE(haunted, "a haunting that can't take place is put off in silence") {
  SUBCASE("the house is full") {
    for (int n = 1; n <= 6; ++n)
      APP->manager->createEgg({.house = APP->manager->getHouseByType("haunted"), .basketid = n});
    jump(wait());
  }
  SUBCASE("the clock has leapt over it") { jump(wait() + B.HAUNTING_DURATION + 60); }
  SUBCASE("the clock was a year ahead") { away(-365 * 86400); }
  CHECK((started == 0 && ended == 0 && !getActivePopup()));
  CHECK(nextComesAfter(B.HAUNTING_VIEWED_DELAY));
}
