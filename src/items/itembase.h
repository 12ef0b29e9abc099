// An item as the screens handle it: its row, and what the house holds of it.
#pragma once
#include "data/itemdef.h"
#include "stage/node.h"

class modelHouse;
struct InventoryRecord;

class ItemBase {
 public:
  /// Without a record: an item that the house does not own. The house is the one that the player is in, unless it is
  /// named.
  explicit ItemBase(std::shared_ptr<const ItemDef> def, std::shared_ptr<InventoryRecord> data = {},
                    const std::shared_ptr<modelHouse>& house = {});

  const std::shared_ptr<const ItemDef> def;
  const std::string& id() const { return def->id; }
  /// The house's own record, not a copy, as it was when the wrapper was made or last changed something.
  std::shared_ptr<InventoryRecord> data;

  bool owns() const { return getCount() > 0; }
  int getCount() const;
  int getUse() const;
  /// Always false; `def->new_` tells whether the item is new. Nothing in the game calls it.
  static constexpr bool isNew() { return false; }
  /// What the house holds is always in the lists, everything else while it is sold.
  bool isListed() const;

  /// Adds pieces, or takes them away. With the last one the house's record goes.
  void adjustCount(int delta);
  void incCount() { adjustCount(1); }
  void decCount() { adjustCount(-1); }
  /// Uses the piece in hand once; the last use is the end of it.
  void decUse();
  void incUse();  // nothing in the game calls it

  /// A new picture of the item: its larger one, if it has one and that is asked for.
  std::shared_ptr<stage::node> getIcon(stage::place at, bool usePic = false) const;

 private:
  std::shared_ptr<modelHouse> holder() const;
  std::shared_ptr<InventoryRecord> current() const;
  std::weak_ptr<modelHouse> house;
};
