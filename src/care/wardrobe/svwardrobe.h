// The room in which the creature is dressed: clothes are dragged from the list onto it. What it wears is changed in the
// edit mode, which is an object of its own.
#pragma once
#include "care/roombase.h"

class button;
class clothesEditor;
class ItemBase;
class wardrobeInventory;
struct drag;

class svWardrobe : public roomBase {
 public:
  explicit svWardrobe(vGame& host);

  void update() override;
  void unlocked() override { arrangeNav(); }
  std::vector<std::shared_ptr<node>> notInPhoto() override;

 protected:
  void onDestroy() override;

 private:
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

  void onEdit();
  void onEditDone();
  void showEditing(bool on);

  // From the back to the front.
  std::shared_ptr<node> scrim;
  std::shared_ptr<wardrobeInventory> inv;
  std::shared_ptr<group> svbui;
  std::shared_ptr<button> bedit, bdone;

  std::shared_ptr<clothesEditor> editor;  // only in the edit mode
  std::string editselect;                 // what was put on last: the edit mode opens with it
  int lastidx = 0;                        // the tab that was open before the edit mode
  bool changeReported = false;
  timer resetMood;
};
