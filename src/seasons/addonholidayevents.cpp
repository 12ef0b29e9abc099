#include "seasons/addonholidayevents.h"
#include "data/events/records.h"
#include "framework/inspector.h"
#include "seasons/hauntingevents.h"
#include "seasons/holidays.h"

namespace {

using nlohmann::json;

json values() {
  return {{"halloween", isHolidayEventActive("halloween")},
          {"valentinesDay", isHolidayEventActive("valentinesDay")},
          {"moon", moonPhase()},
          {"fullMoon", HauntingEvents::getFullMoonStart().has_value()}};
}

void setSwitch(const inspector::path& where, const json& value) {
  const std::string name = where.size() == 1 ? where[0] : "";
  if (name == "DEBUG_EVENT_NAME")
    DEBUG_EVENT_NAME = value.is_string() ? std::optional(value.get<std::string>()) : std::nullopt;
  else if (name == "DEBUG_FORCED_TIME")
    HauntingEvents::DEBUG_FORCED_TIME = value;
  else if (name == "DEBUG_HAUNT_EVENT")
    HauntingEvents::DEBUG_HAUNT_EVENT = value;
  else
    throw std::runtime_error("the seasons have no such switch");
}

}  // namespace

addonHolidayEvents::addonHolidayEvents() {
  onDuty = this;
  hear<evtScheduleNotifications>([] {
    HauntingEvents::scheduleNotifications();
    scheduleHolidayNotifications();
  });
  inspector::offer(
      "seasons", [] { return onDuty ? values() : json(); }, setSwitch);
}

void addonHolidayEvents::onDestroy() {
  if (onDuty == this) onDuty = nullptr;
}

bool addonHolidayEvents::isHolidayEventActive(const std::string& name) const { return ::isHolidayEventActive(name); }

bool addonHolidayEvents::isHauntingEventActive(const modelHouse& house) const {
  return HauntingEvents::isHauntingEventActive(house);
}

void addonHolidayEvents::setupHauntingTimer(modelHouse& house) { HauntingEvents::setupHauntingTimer(house); }
