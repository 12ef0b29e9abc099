// The square picture of one item in a list, standing by its upper left corner: shaded, with a price tag, while the
// house has none, else with its count and uses. A large one has no background and stands by its middle: it is what
// sticks to the finger.
#pragma once
#include "framework/sprite.h"

namespace stage {
class image;
}
class ItemBase;
class invitem;

/// A view that is also one of these has its new items marked until the player has looked at them.
class newItemMarks {
 public:
  virtual ~newItemMarks() = default;
  virtual bool needsBadge(const std::string& id) const = 0;
  virtual bool getBeenThere(const std::string& id) const = 0;
  virtual void setBeenThere(const std::string& id) = 0;
};

/// Posted on a tile's group when its remove button is pressed.
struct removeTile {
  std::shared_ptr<invitem> target;
};

class invitem : public qvSpriteBase {
 public:
  struct Args {
    std::shared_ptr<ItemBase> item;
    bool smode = false;   // in the list of worn items: no counts
    bool large = false;   // the bare picture
    bool vmode = false;   // in the wardrobe
    bool rmode = false;   // looks owned in any case
    bool hidden = false;  // without its picture until it is shown
    place at;
  };
  explicit invitem(const Args& a);

  const std::shared_ptr<ItemBase> item;
  static constexpr double dw = 100, dh = 100;
  std::shared_ptr<node> icon;
  std::shared_ptr<group> cbadge;  // the count, from two on
  bool nohide = false;

  /// Shows the item as it is now.
  void refresh();
  void useLarge();
  /// Tiles that are out of sight give up their pictures.
  void hide();
  void show();
  /// A large one in front of everything.
  std::shared_ptr<invitem> clone(point at) const;

  void select();
  void deselect();
  void showRemove();
  void hideRemove();  // nothing in the game calls it
  void removeNewBadge();

  double top(double offset = 0) const { return ui->y + offset; }
  double bottom(double offset = 0) const { return top(offset) + dh; }
  /// With all that hangs over its edges.
  double fullHeight() const;

 private:
  void useNormal();
  void showOwned();
  void showNonOwned();
  void darken();
  void showUses();
  void showNewBadge();
  bool invitesTap() const;
  void bob();

  const bool smode, large, vmode, rmode;
  bool hidden;
  std::shared_ptr<image> bg;
  std::shared_ptr<node> overrect, overicon;  // the veil and the dark copy of the icon
  std::shared_ptr<group> marks;              // tags and badges
  std::shared_ptr<node> newBadge, glow, remb;
  timer bobbing;
};
