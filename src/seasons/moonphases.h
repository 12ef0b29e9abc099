// The moon over the haunted house. It is full from seven in the evening of its day, for `B.HAUNT_EVENT_HOURS`. The
// calendar begins in April 2015 and has no end. Times are seconds since the epoch.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace moonphases {

struct window {
  std::int64_t start, end;  // both included
};
/// The full moon that shines at this time.
std::optional<window> getFullMoonStart(std::int64_t time);
/// When the last full moon up to this time began; before the calendar's first one, the time itself.
std::int64_t getLastFullMoonStart(std::int64_t time);
std::int64_t getNextFullMoonStart(std::int64_t time);
/// "full", then "last", "new" and "first" in equal parts.
std::string getCurrentMoonPhase(std::int64_t time);

}  // namespace moonphases

/// The phase now.
std::string moonPhase();
