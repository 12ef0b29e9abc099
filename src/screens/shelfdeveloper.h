// Buttons for developers beside the shelf's own list.
#pragma once

namespace stage {
class group;
}  // namespace stage

/// `atEdges`: at both sides of a whole screen instead.
void addDeveloperButtons(stage::group& list, bool atEdges = false);
