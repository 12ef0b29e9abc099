// Now and then a phantom egg waits in the player's own haunted house, to be adopted for nothing. One haunting follows
// the other after a delay, whatever the moon does; the house's record keeps the time of the next.
#pragma once
#include "seasons/moonphases.h"

class modelHouse;

namespace HauntingEvents {

/// For developers: seconds by which the hauntings' clock is ahead, and a full moon at any time.
inline std::int64_t DEBUG_FORCED_TIME = 0;
inline bool DEBUG_HAUNT_EVENT = false;

std::int64_t timeNow();
std::optional<moonphases::window> getFullMoonStart();

bool canSetupHauntingEvent();
/// Moves a past haunting on, starts one that is due, and sets the timer. Only an `initial` call schedules the first.
void setupHauntingTimer(modelHouse& house, bool initial = false);
bool isHauntingEventActive(const modelHouse& house);
/// Schedules the next one. A phantom that was turned down leaves a second later, unless it is `quiet`.
void endHauntingEvent(modelHouse& house, bool adopted, bool quiet = false);
void scheduleNotifications();

/// For developers.
void startHauntingNow();

}  // namespace HauntingEvents
