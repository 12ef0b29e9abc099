// What the care screen's drawer and the wardrobe's list share: tiles in rows on a scroller, the popup of one of them,
// and the finger. The list takes a touch that begins on it and alone decides what it is: a tap, a scroll, or a hold
// that picks the item up.
#pragma once
#include "items/invitem.h"

class iconscroller;
class InvTapper;
class iteminfo;

// Events on a list's group. `item` is the large copy under the finger; it ends after the last of them.

struct drag {
  std::shared_ptr<invitem> item;
  std::optional<touch> ev;  // none when `clearItem` ends the drag
  bool started = false, ended = false;
  std::shared_ptr<invitem> bitem;  // the tile that it was lifted from, while that is in the list
};
/// The item was let go: posted just before the `drag` that has `ended`.
struct dropped {
  std::shared_ptr<invitem> item;
  std::optional<touch> ev;
  std::shared_ptr<invitem> bitem;
};
/// The touch was lost, as when the game is suspended: nothing is dropped, and no drag ends.
struct dragCancelled {
  std::shared_ptr<invitem> item;
};

class itemlist : public qvSpriteBase {
 public:
  using items = std::vector<std::shared_ptr<ItemBase>>;

  std::vector<std::shared_ptr<invitem>> list;  // as they are laid out
  std::shared_ptr<iconscroller> scroll;
  std::shared_ptr<invitem> selected;  // the copy that is being carried
  int selectedidx = 0;                // the tab that was chosen last, from 1

  /// None when the item is not shown.
  std::shared_ptr<invitem> tile(const std::string& id) const;
  /// Drops what is being carried.
  void clearItem() { endDrag({}); }
  void refresh();
  virtual void openInfo(const std::shared_ptr<invitem>& tile);
  virtual void closeInfo();
  /// The owner calls it on every frame.
  void update() override;

 protected:
  explicit itemlist(const place& at);
  void onDestroy() override;

  static constexpr color listPaper{.659f, .592f, .89f};
  /// Stands at the window's upper left corner.
  const std::shared_ptr<group> panel;
  void makeScroller(const box& area);

  std::vector<std::shared_ptr<invitem>> unlisted;  // found by their ids, but not laid out
  std::shared_ptr<invitem> addTile(invitem::Args a, bool listed = true);
  void clearTiles();
  /// Puts what the house holds first, then goes sheet by sheet.
  void sortTiles();
  /// Where the tiles belong, in rows between these two edges.
  std::vector<point> grid(double left, double right) const;
  static items stockOf(const std::string& type);
  /// Scrolls back to where the player was in this tab.
  void resume();
  bool showsInfo() const;
  virtual void bought(const std::shared_ptr<invitem>& tile) = 0;

  struct hold {
    std::shared_ptr<invitem> tile;
    touch began;
    double since;  // on the game clock
    bool lifts;    // else it can only become a tap
  };
  std::optional<hold> held;
  virtual void feel(const touch& t);
  virtual bool mayLift(const invitem& tile) const;
  /// Called on every frame while a tile that may be lifted is held.
  virtual void holding(double ms);
  /// The finger has strayed or scrolls.
  virtual void onStray() {}
  /// Whether the carried item has left the list: only then does the owner hear of it.
  virtual bool carriedOut(point) { return true; }
  void letGo();

 private:
  std::shared_ptr<invitem> tileAt(point p) const;
  void pickUp();
  void carry(const touch& t);
  void endDrag(const std::optional<touch>& t);
  void stillRing();

  const std::shared_ptr<InvTapper> ring;
  std::shared_ptr<iteminfo> info;
  std::shared_ptr<invitem> source;  // of what is carried
  bool announced = false;           // the drag has started
};
