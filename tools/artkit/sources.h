// Everything that artists wrote below assets/art, families written out.
#pragma once
#include "family.h"

namespace artkit {

/// All drawings by path. What cannot be read is reported and left out.
std::vector<Drawing> readDrawings(const fs::path& assets, std::vector<Problem>& problems);

}  // namespace artkit
