// What stands on the game's shelf: the settings, and the ways to the encyclopedia, the licence and the credits.
#pragma once
#include "screens/shelfmenu.h"

std::vector<shelfMenuEntry> shelfEntries();
