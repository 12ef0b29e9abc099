/*
 * Turns heart counts into short numbers, a size for the heart and a part of a text token, and
 * numbers the eggs a player has hearted in the order they came. The limits are checked in
 * sequence, so their order matters.
 */
#include "care/display/heartcount.h"
#include "app/tuning.h"
#include "framework/localizer.h"

namespace {
// Cuts off instead of rounding, and leaves out a zero: in thousands, 1250 gives "1.2", 1999 gives
// "1.9" and 2000 gives "2".
std::string inUnitsOf(long long n, long long unit) {
  const long long tenths = n / (unit / 10) % 10;
  return std::to_string(n / unit) + (tenths ? L("decimalMark") + std::to_string(tenths) : "");
}
}  // namespace

heartLook heartLookOf(long long n) {
  if (n >= 1'000'000) return {inUnitsOf(n, 1'000'000), "HEARTCOUNT_MILLIONS", B.HEARTCOUNT_SCALE_L5};
  if (n >= 1000) return {inUnitsOf(n, 1000), "HEARTCOUNT_THOUSANDS", B.HEARTCOUNT_SCALE_L4};
  return {std::to_string(n),
          {},
          n < 10    ? B.HEARTCOUNT_SCALE_L1
          : n < 100 ? B.HEARTCOUNT_SCALE_L2
                    : B.HEARTCOUNT_SCALE_L3};
}

// The first limit above the count wins: 99 gives "10", 100 gives "100", and 1000 gives "1K".
// Counts below ten also give "10".
std::string fameOf(long long n) {
  for (auto [below, fame] : {std::pair{100, "10"},
                             {1000, "100"},
                             {10'000, "1K"},
                             {100'000, "10K"},
                             {1'000'000, "100K"},
                             {100'000'000, "1MIL"}})
    if (n < below) return fame;
  return "100MIL";
}

void rememberHeart(json& heartedEggs, const std::string& egg) {
  constexpr std::size_t most = 1024;
  if (!heartedEggs.is_object()) heartedEggs = json::object();
  const auto [oldest, newest] = std::minmax_element(heartedEggs.begin(), heartedEggs.end());
  // Read before the erase below can invalidate the iterator. An empty record gives 0, so the first
  // egg gets number 1.
  const long long last = newest != heartedEggs.end() && newest->is_number() ? newest->get<long long>() : 0;
  if (heartedEggs.size() >= most) heartedEggs.erase(oldest);
  heartedEggs[egg] = last + 1;
}
