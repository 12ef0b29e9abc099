// One item as a creature wears it.
#pragma once
#include <memory>
#include "data/dbtypes.h"
#include "egg/clothslotspots.h"
#include "stage/node.h"

struct VisualEntry;

struct PlacedItem {
  explicit PlacedItem(std::shared_ptr<const ItemDef> item)
      : def(std::move(item)), mslot(getMSlot(def->slots)), free(def->free || mslot.free) {}

  const std::shared_ptr<const ItemDef> def;
  const clothSlot& mslot;           // of its first slot
  const bool free;                  // the player places it, and may move, turn and pinch it
  std::shared_ptr<VisualEntry> vd;  // its entry in the egg's `visuals`; a preview has none
  /// Its picture, a second one in front, and one behind the egg. Each may be absent.
  std::shared_ptr<stage::node> img, imgf, imgb;

  const std::string& id() const { return def->id; }
  bool isFace() const { return def->type & (DBTypes::EYES | DBTypes::MOUTH); }
  template <class F>
  void eachImage(F f) const {
    for (auto& picture : {img, imgf, imgb})
      if (picture) f(*picture);
  }
};

/// A picture on the creature, with the item that it belongs to.
struct wornImage {
  std::shared_ptr<stage::node> image;
  std::shared_ptr<PlacedItem> pdat;
};

/// Where a fixed item sits: its slot's point and its own offset from there.
stage::point slotPoint(const clothSlot& slot, const spot& dx, const spot& dy);
