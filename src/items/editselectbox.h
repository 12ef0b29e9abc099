// The wardrobe's editor of a worn item: a pale copy lies over it, which one finger moves; two arrows turn it; and the
// room, which measures the pinch, sizes and turns it through here. It stands in a group that lies at 0, 0.
#pragma once
#include "framework/sprite.h"

class qvImageButton;
class tumbkinactor;
struct PlacedItem;

/// Posted on the editor's group: a finger has begun to move or turn the item, or has let go.
struct editboxevent {
  enum class types { focused, done };
  using enum types;
  types type;
};

class editSelectBox : public qvSpriteBase {
 public:
  struct Args {
    std::shared_ptr<tumbkinactor> actor;
    place at;
  };
  explicit editSelectBox(const Args& a);

  void setTarget(const std::shared_ptr<PlacedItem>& item = {});
  /// Shown only, compared with the size at the last `applyScale`.
  void percentScale(double factor);
  void applyScale();
  void resetScale() { percentScale(1); }  // nothing in the game calls it
  /// Shown only, from the angle at the last `applyRotation`.
  void absRotate(double degrees);
  void applyRotation();
  void update() override;

 private:
  std::shared_ptr<qvImageButton> addArrow(int side);
  void turn(int side);
  bool feel(const touch& t);
  void refresh();
  void placeArrows();

  const std::shared_ptr<tumbkinactor> actor;
  std::shared_ptr<PlacedItem> target;
  std::shared_ptr<group> overlay;
  std::shared_ptr<qvImageButton> left, right;
  double scale = 1;
  std::optional<double> turnedFrom;
  point movedFrom;
  bool carries = false;
};
