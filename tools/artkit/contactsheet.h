// Many pictures at one look.
#pragma once
#include "sources.h"

namespace artkit {

/// Draws the pictures of a folder ("menus/shelf") or of a pattern ("menus/*ok*") with their names; returns the pages'
/// files.
std::vector<fs::path> drawContactSheet(const fs::path& assets, const std::string& folder, const fs::path& out,
                                       std::vector<Problem>& problems);

}  // namespace artkit
