// Buttons for developers beside the shelf's own list.
#pragma once

namespace stage {
class group;
}  // namespace stage

void addDeveloperButtons(stage::group& list);
