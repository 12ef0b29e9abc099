// An editor of a worn item with an outline and handles: the one in the middle moves it, those at the corners turn and
// size it at once. It stands in a group that lies at 0, 0. Only the gallery shows it.
#pragma once
#include "framework/sprite.h"

class tumbkinactor;
struct PlacedItem;

class editItemBox : public qvSpriteBase {
 public:
  struct Args {
    std::shared_ptr<tumbkinactor> actor;
    place at;
  };
  explicit editItemBox(const Args& a);

  void setTarget(const std::shared_ptr<PlacedItem>& item = {});

 private:
  void addHandle(point corner);
  bool feel(const touch& t, bool inMiddle);
  void turnAndSize(const touch& t);
  void refresh();

  const std::shared_ptr<tumbkinactor> actor;
  const std::shared_ptr<group> around, outline, handles;
  std::vector<point> corners;  // of the handles, in halves of the item's size
  std::shared_ptr<PlacedItem> target;
  struct {
    point at;
    double rotation = 0, scale = 1;
  } before;  // the touch
};
