// The list at the left of the wardrobe. Large, it offers the clothes by their types; small, it holds what the creature
// wears, and a held tile can be moved up and down. It changes nothing itself: its group posts the events below, those
// of items/itemlist.h, and the tiles' `removeTile`.
#pragma once
#include "items/itemlist.h"

struct selectTile {
  std::shared_ptr<invitem> item;
};
/// The item has just been bought.
struct newitem {
  std::shared_ptr<ItemBase> item;
};
/// The lifted tile wants to pass the one above it, or below it. A listener refuses with `abort`.
struct passTile {
  std::shared_ptr<invitem> item;
  bool abort = false;
};
struct upitem : passTile {};
struct downitem : passTile {};

class wardrobeInventory : public itemlist {
 public:
  struct Args {
    place at;
  };
  explicit wardrobeInventory(const Args& a);

  bool issmall = false;
  bool isScrolling = false;  // a finger is on the list that holds no tile

  /// "eye", "hat", "hair", "onsie", "acc", "sticker". The tab that the session remembers opens again.
  void setMenu(const std::vector<std::string>& keys = {});
  /// From 1; 0 empties the list.
  void selectIdx(int index);
  void setItems(const items& all, bool keepOrder = false, bool removable = false);
  void layout();
  /// Both change the list's size, and leave it without tabs and tiles.
  void smaller() { reshape(true); }
  void larger() { reshape(false); }

  /// As if the tile of this very object were tapped.
  void selectItem(const std::shared_ptr<ItemBase>& item);
  /// Only this tile glows.
  void highlight(const std::shared_ptr<invitem>& tile);
  void openInfo(const std::shared_ptr<invitem>& tile) override;
  void closeInfo() override;
  void update() override;

 protected:
  void bought(const std::shared_ptr<invitem>& tile) override;
  void feel(const touch& t) override;
  bool mayLift(const invitem& tile) const override;
  void holding(double ms) override;
  void onStray() override;
  void onDestroy() override;

 private:
  void reshape(bool small);
  void fitWindow();
  void addTab(const std::string& key);
  void shiftTab(int index, double by);
  void cull();

  void startReorder();
  void followFinger();
  bool pass(int step);
  void endReorder();

  const std::shared_ptr<group> paper;
  std::shared_ptr<group> frame, tui;
  double width = 0;
  struct tab {
    std::string tid;
    std::shared_ptr<group> slider;
  };
  std::vector<tab> tabs;
  bool removeable = false, skipsort = false;

  struct reorder {
    std::shared_ptr<invitem> tile;  // its `y` is its place in the order; its group is where the finger holds it
    int finger;
    double fingerY, offset;
    double startY, least, most;
  };
  std::optional<reorder> lifted;
};
