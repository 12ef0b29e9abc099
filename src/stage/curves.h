// Easing curves by the names that data files use: those of ease.h.
#pragma once
#include <string>
#include "stage/ease.h"

namespace stage::ease {
/// Empty for an unknown name.
easing named(const std::string& curve);
}  // namespace stage::ease
