// Beginning anew, for a settings screen that offers it. None in the game does.
#pragma once

/// Sets the saves aside, and opens the title for a new player.
void eraseUserData();
