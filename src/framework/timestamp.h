// Dates as the data tables write them: "2014-12-25T00:00:00Z", by the player's own clock; the year 0000 is this year.
#pragma once
#include <string>
#include "stage/clock.h"

/// Seconds since the epoch; 0 for no text, and for one that is no date.
inline std::int64_t makeTimeStamp(std::string text) {
  if (text.starts_with("0000")) text.replace(0, 4, stage::clock::format("%Y", stage::clock::wall()));
  if (text.ends_with('Z')) text.pop_back();
  return stage::clock::parse(text);
}

/// How far the device's clock is from UTC: "+", "05" and "30". Nothing in the game asks.
struct timeOffset {
  std::string sign, hours, minutes;
};
inline timeOffset getCurrentTimeOffset() {
  const std::string all = stage::clock::format("%z", stage::clock::wall());
  return {all.substr(0, 1), all.substr(1, 2), all.substr(3, 2)};
}
