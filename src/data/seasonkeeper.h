// What the floors below the seasons need to know of holidays and hauntings.
#pragma once
#include <string>

class modelHouse;

class seasonKeeper {
 public:
  virtual ~seasonKeeper() = default;
  /// The one that runs; none before the game has started and after it has ended.
  static inline seasonKeeper* onDuty = nullptr;

  /// "halloween" or "valentinesDay".
  virtual bool isHolidayEventActive(const std::string& name) const = 0;
  virtual bool isHauntingEventActive(const modelHouse& house) const = 0;
  /// Moves a past haunting on and sets the timers of the next one.
  virtual void setupHauntingTimer(modelHouse& house) = 0;
};
