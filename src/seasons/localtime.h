// Days of the calendar on the player's own clock.
#pragma once
#include <fmt/format.h>
#include "stage/clock.h"

/// Seconds since the epoch; months count from 1.
inline std::int64_t localTime(int year, int month, int day, int hour) {
  return stage::clock::parse(fmt::format("{:04}-{:02}-{:02}T{:02}:00:00", year, month, day, hour));
}
