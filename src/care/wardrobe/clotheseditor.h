// The wardrobe's edit mode, for as long as it lives: the list shows what the creature wears, to be placed, put in order
// and taken off.
#pragma once
#include <functional>
#include <string>
#include <vector>
#include "stage/node.h"

class editSelectBox;
class invitem;
class ItemBase;
class modelEgg;
class pinchGesture;
class tumbkinactor;
class wardrobeInventory;
struct pinchReport;
struct PlacedItem;
struct VisualEntry;

class clothesEditor : public stage::life {
 public:
  struct Args {
    std::shared_ptr<modelEgg> egg;
    std::shared_ptr<tumbkinactor> actor;
    std::shared_ptr<wardrobeInventory> inv;                         // in its small form
    std::shared_ptr<stage::node> scrim;                             // dark while something is selected
    std::string selected;                                           // the id of the item that is selected at first
    std::function<void(const std::function<void()>& how)> changed;  // calls `how`, if there is one, and saves
    stage::place at;                                                // of the select box
  };
  explicit clothesEditor(const Args& a);

  void update();
  void select(const std::shared_ptr<invitem>& tile);
  bool hasSelected() const { return selectedItm != nullptr; }
  /// The fingers that are down no longer count as a pinch.
  void forgetFingers();

 protected:
  void onDestroy() override;

 private:
  struct worn {
    std::shared_ptr<ItemBase> item;
    std::shared_ptr<VisualEntry> entry;
    std::shared_ptr<PlacedItem> pdat;  // none when the creature does not show it
  };

  void layoutEditItems();
  std::vector<worn>::iterator wornAs(const invitem& tile);
  void onInvSelect(const std::shared_ptr<invitem>& tile);
  void hearTouches(const worn& w);
  void onPinch(const pinchReport& e);
  bool pass(const invitem& tile, int step);
  void askToRemove(const std::shared_ptr<invitem>& tile);
  void removeItem(const invitem& tile);

  const std::shared_ptr<modelEgg> egg;
  const std::shared_ptr<tumbkinactor> actor;
  const std::shared_ptr<wardrobeInventory> inv;
  const std::shared_ptr<stage::node> scrim;
  const std::function<void(const std::function<void()>&)> changed;
  std::shared_ptr<editSelectBox> box;
  std::shared_ptr<pinchGesture> pgest;

  std::vector<worn> edititems;  // in the order of the egg's `visuals`
  std::vector<stage::listener> wornTouches;
  std::shared_ptr<invitem> selectedItm;
  double pinchedFrom = 0;  // the fingers' distance
};

/// Gives an item that the egg wore back to the house.
void putBack(modelEgg& egg, const std::shared_ptr<VisualEntry>& entry);
