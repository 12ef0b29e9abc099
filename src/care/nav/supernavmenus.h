// The fans of the care screen's menu: the rooms with the photo booth, and the minigames that unfold from its first
// button.
#pragma once
#include "ui/radialmenu.h"

class superNav;

radialMenuDefinition supernavMain(superNav& listener);
radialMenuDefinition supernavMinigames(superNav& listener);
