// The seasons' place among the game's services: it answers the floors below, and leaves the reminders of hauntings and
// holidays when the game goes to sleep.
#pragma once
#include "data/seasonkeeper.h"
#include "stage/life.h"

class addonHolidayEvents : public stage::life, public seasonKeeper {
 public:
  addonHolidayEvents();

  bool isHolidayEventActive(const std::string& name) const override;
  bool isHauntingEventActive(const modelHouse& house) const override;
  void setupHauntingTimer(modelHouse& house) override;

 protected:
  void onDestroy() override;
};
