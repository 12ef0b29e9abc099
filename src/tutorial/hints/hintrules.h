// The game's hints: speech bubbles that are shown once, the finger that shows how the neighbourhood turns, and the beat
// of the building on top of it. Players' saves count them by their names.
#pragma once
#include "tutorial/hints/tutorialhandler.h"

std::vector<tutorialHandler> hintRules();
