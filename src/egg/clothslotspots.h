// Where a worn item sits on the creature, by the slot that it takes.
#pragma once
#include <vector>
#include "data/itemdef.h"

struct clothSlot {
  bool cloth = false;  // on the clothing layer; else on the body's own, clipped to the shell
  int o = 0;           // worn items are kept in this order
  spot fx = 0., fy = 0.;
  bool free = false;                // placed by the player
  bool nolim = false;               // takes any number of items; every other slot one
  bool preview = false;             // of a slot without limit: still shows an item that is held over the creature
  std::optional<stage::color> bgc;  // behind the item in the list of worn items
};

/// The first slot of an item decides. No slot, or an unknown one, is free, without limit and above all others.
const clothSlot& getMSlot(int slot);
inline const clothSlot& getMSlot(const std::vector<int>& slots) { return getMSlot(slots.empty() ? 0 : slots[0]); }
