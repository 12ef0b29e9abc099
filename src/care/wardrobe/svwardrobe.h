// The room in which the creature is dressed. Clothes are dragged from the list onto it; in the edit mode the list shows
// what it wears, to be placed, put in order and taken off.
#pragma once
#include "care/roombase.h"

class button;
class editSelectBox;
class invitem;
class ItemBase;
class pinchGesture;
class wardrobeInventory;
struct drag;
struct pinchReport;
struct PlacedItem;
struct VisualEntry;

class svWardrobe : public roomBase {
 public:
  explicit svWardrobe(vGame& host);

  void update() override;
  void unlocked() override { arrangeNav(); }
  std::vector<std::shared_ptr<node>> notInPhoto() override;

 protected:
  void onDestroy() override;

 private:
  struct worn {
    std::shared_ptr<ItemBase> item;
    std::shared_ptr<VisualEntry> entry;
    std::shared_ptr<PlacedItem> pdat;  // none when the creature does not show it
  };

  void takeOverScreen();
  void arrangeNav();
  void makeList();
  void makeButtons();
  void fitWindow();
  void openTab(int index);
  void clearNav();
  void showMood(const std::string& mood, double ms = 0);
  void changed(const std::function<void()>& how = {});

  void onInvDrag(const drag& e);
  void addItemToEgg(const std::shared_ptr<ItemBase>& item, point at);
  void putBack(const std::shared_ptr<VisualEntry>& entry);

  void onEdit();
  void onEditDone();
  void showEditing(bool on);
  void layoutEditItems();
  std::vector<worn>::iterator wornAs(const invitem& tile);
  void onInvSelect(const std::shared_ptr<invitem>& tile);
  void select(const std::shared_ptr<invitem>& tile);
  void hearTouches(const worn& w);
  void onPinch(const pinchReport& e);
  bool pass(const invitem& tile, int step);
  void askToRemove(const std::shared_ptr<invitem>& tile);
  void removeItem(const invitem& tile);

  // From the back to the front.
  std::shared_ptr<node> scrim;
  std::shared_ptr<editSelectBox> box;  // only in the edit mode
  std::shared_ptr<wardrobeInventory> inv;
  std::shared_ptr<group> svbui;
  std::shared_ptr<button> bedit, bdone;
  std::shared_ptr<pinchGesture> pgest;

  std::vector<worn> edititems;  // in the order of the egg's `visuals`
  std::vector<listener> wornTouches;
  std::shared_ptr<invitem> selectedItm;
  std::string editselect;  // what was put on last: the edit mode opens with it
  int lastidx = 0;         // the tab that was open before the edit mode
  double pinchedFrom = 0;  // the fingers' distance
  bool changeReported = false;
  timer resetMood;
  moveHandle dimming;
};
