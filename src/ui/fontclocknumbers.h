// The large white digits of clocks.
#pragma once
#include "stage/image.h"

namespace fontClockNumbers {
/// The picture of '0' to '9' or ':'; none for another sign. `setFrame(digit + 1)` shows another digit in it.
std::shared_ptr<stage::sprite> get(char sign, const stage::place& at);
}  // namespace fontClockNumbers
