// What everything that scrolls has in common: a finger takes hold of it after a few points, drags it along one axis,
// and leaves it with the speed of its last moves.
#pragma once
#include <array>
#include <functional>
#include <optional>
#include "framework/sprite.h"
#include "stage/touch.h"

/// Posted on the group of what scrolls.
struct moving {};  // a finger has taken hold of it
struct snapped {   // another item or place is the centre one; they count from 1, 0 = none
  int idx = 0, oldidx = 0;
};

class qvDragArea : public qvSpriteBase {
 public:
  void disableScroll();
  void enableScroll() { senabled = true; }
  bool dragged() const { return holder.has_value(); }
  /// Handles a touch; another area may hand its own on.
  bool onTouch(touch& t);

 protected:
  struct ways {
    double width, height;
    bool across = true;       // else up and down
    double slack = 20;        // so far a finger may go without taking hold
    double pace = 1;          // points for each point of the finger
    double fling = 10;        // the speed that is left, for each point that the last move was ahead of those before
    bool takes = true;        // false: what lies beneath hears the touches, too
    bool forcestart = false;  // also takes hold when the touch began elsewhere
    std::function<bool(touch&)> sharewith;  // hears every touch first
  };
  qvDragArea(const place& at, const ways& w);

  virtual double position() const = 0;
  virtual void dragTo(double to) = 0;
  virtual bool movable() const { return true; }
  virtual void onHold() {}
  /// Each frame while it is dragged.
  void remember();

  const ways how;
  double speed = 0;  // points per second

 private:
  void press(double finger);
  void hold(int id);
  void letGo();
  bool senabled = true;
  std::optional<double> finger;  // where it came down
  std::optional<int> holder;     // its number, once it has taken hold
  double origin = 0;
  std::vector<double> last;  // up to three places, the newest first
};
