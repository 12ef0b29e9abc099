// Beginning anew, for a settings screen that offers it.
#pragma once

/// Sets the saves aside, and opens the title for a new player.
void eraseUserData();
