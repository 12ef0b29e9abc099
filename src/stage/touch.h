// Touches. Every phase is tested anew against what lies under the finger, front to back and up through the groups,
// until a handler returns true. Only an object with the focus gets all later phases of its touch.
//
// Whoever took the finger keeps it, and all who share a place ask who owns it:
//   gate->onTouch([](touch& t) {           // has the touches that begin on it, wherever they go; others pass
//     if (!t.keep()) return false;
//     …
//   });
//   ui->onTouch([](touch& t) {             // has a touch that nobody owns once it has become a drag
//     if (t.phase == touch::moved && t.way().length() > least) t.take();
//     if (!t.mine()) return false;
//     …
//   });
// The finger is free again when it is lifted or its owner ends. Only what means to block, as a scrim does, returns true
// to a touch that is not its own.
#pragma once
#include <memory>
#include <string>
#include "stage/geometry.h"

namespace stage {

class node;

struct touch {
  enum class phases { began, moved, ended, cancelled };
  using enum phases;
  phases phase = began;
  int id = 0;
  double x = 0, y = 0, xStart = 0, yStart = 0;  // content coordinates
  double time = 0;                              // milliseconds of the stage's clock
  node* target = nullptr;                       // the object whose listener runs
  bool again = false;                           // right after a tap at the same spot: it presses no button
  point at() const { return {x, y}; }
  point way() const { return {x - xStart, y - yStart}; }

  /// Whether the object whose listener runs owns this finger.
  bool mine() const;
  /// Makes that object the owner, unless another one is; nobody behind it hears this phase. Returns `mine()`.
  bool take() const;
  /// Takes a touch that begins now. Returns `mine()`.
  bool keep() const { return phase == began ? take() : mine(); }
};

/// A group that hears every phase of the touches that begin on it or in it, whoever takes them, and may take one over.
class touchFollower {
 public:
  virtual ~touchFollower() = default;
  /// Returns true to have the touch from now on: who had it before is told that it was cancelled.
  virtual bool follow(const touch& t) = 0;
};

/// Binds the touch `id` to an object until the finger is lifted, whoever had it; an empty object frees it.
void setFocus(const std::shared_ptr<node>& n, int id = 0);
std::shared_ptr<node> focusOf(int id = 0);
/// Without it only the first finger counts.
void setMultitouch(bool on);

namespace fingers {
void press(int id, point p);
void moveTo(int id, point p);
void lift(int id);
void cancel(int id);
void cancelAll();
/// Something has come in front: the fingers that are down now end as cancelled, and do nothing more. Any handler may
/// call it; they hear of it afterwards.
void interrupt();
/// This tap has been answered: until so many ms after its end nobody hears of another one at the same spot, whatever
/// has come to lie there. Who holds or drags there is heard, and is marked as `again`. A key that presses a button is
/// no tap.
void countOnce(const touch& t, double ms);
bool down(int id);
/// Whether a touch at `p` gets to this object's listeners, if nobody in front takes it.
bool wouldReach(const node& n, point p);
void reset();
}  // namespace fingers

}  // namespace stage
