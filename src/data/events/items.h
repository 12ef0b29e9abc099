// What the item lists tell the rest of the game.
#pragma once
#include <string>

/// A tab of the drawer or of the wardrobe, by the type of its items: "food", "hat" …
struct evtInventoryOpened {
  std::string tab;
};
struct evtInventoryClosed {
  std::string tab;
};

/// The player is busy with the wardrobe's list: the care screen's menu gets out of the way.
struct clearNav {};
