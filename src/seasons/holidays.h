// The two holidays of the year. Each lasts from noon of its first day to noon of its last, by the player's clock.
#pragma once
#include <optional>
#include <string>

/// "halloween" or "valentinesDay". None is while the clock stands behind the last save.
bool isHolidayEventActive(const std::string& name);
/// Reminds of the next Valentine's Day whose gift has not been taken, and of the first day of its mailboxes.
void scheduleHolidayNotifications();

/// For developers: this holiday and no other, whatever the date.
inline std::optional<std::string> DEBUG_EVENT_NAME;
