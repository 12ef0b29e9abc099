// Turns assets/ into what the game loads, and tells whether it fits the picture list.
#pragma once
#include "files.h"

namespace artkit {

/// Makes all pictures, sheets and copies that changed; returns false if some source failed (the rest is made).
bool build(const fs::path& assets, const fs::path& out);

/// Compares the drawings with the picture list; returns false if one is broken or has another size.
bool check(const fs::path& assets);

}  // namespace artkit
