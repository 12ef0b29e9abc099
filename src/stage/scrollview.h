// A window onto something higher than itself, moved up and down by the finger. It shows no bar and no ground.
#pragma once
#include "stage/node.h"
#include "stage/touch.h"

namespace stage {

/// Posted on a scroll view's events: every phase of the touches that begin in it, whoever takes them. A touch whose end
/// comes with `scrolls` false was a tap.
struct scrollTouch {
  touch at;
  bool scrolls = false;  // it has gone over to the view: more than 10 points up or down
};
/// Posted whenever the content moves, and once more when it has come to rest.
struct scrolled {
  double y = 0;
  bool resting = false;
};

/// x, y is its top left corner.
class scrollview : public group, public touchFollower {
 public:
  struct Args {
    double width = 0, height = 0;
    double scrollHeight = 0;  // of the content; what is not higher than the view does not scroll
    place at;
    bool takesAnyDrag = false;  // also a sideways one, from 10 points on
  };
  explicit scrollview(const Args& a);

  /// What is shown stands in here; its origin is the content's top left corner.
  const std::shared_ptr<group>& content() const { return moved; }
  void setScrollHeight(double h);
  double scrollHeight() const { return high; }
  /// How far the content is scrolled: 0 at its top.
  double scrolledTo() const { return at; }
  void scrollTo(double y, double ms = 0);
  /// A locked view leaves all touches to what is in it.
  bool locked = false;

  box bounds() const override { return {0, 0, wide, tall}; }
  bool follow(const touch& t) override;

 private:
  double end() const { return std::max(0., high - tall); }
  void put(double y);
  void drag(const touch& t);
  void glide();
  void stop();
  bool isDrag(const touch& t) const;
  const double wide, tall;
  const bool takesAnyDrag;
  std::shared_ptr<group> moved;
  double high, at = 0, speed = 0;  // points a frame
  int finger = -1;
  bool dragging = false;
  double held = 0, heldAt = 0, seen = 0;
  timer gliding;
  moveHandle going;
};

}  // namespace stage
