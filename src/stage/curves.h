// Easing curves by the names that data files use: those of ease.h.
#pragma once
#include <string>
#include "stage/ease.h"

namespace stage::ease {
/// Empty for a name that there is not.
easing named(const std::string& curve);
}  // namespace stage::ease
