// What buttons and switches share: they darken and shrink under the finger, spring back when it is lifted, and answer
// only when it is lifted on them.
#pragma once
#include "stage/node.h"
#include "stage/touch.h"
#include "ui/handler.h"

using namespace stage;

struct controlHandlers {
  handler<touch&> onPress, onRelease, onCancel, onEvent;  // the last hears every phase
};

class control : public group {
 public:
  /// What is seen. It moves under the finger, and so does all that is put into it.
  const std::shared_ptr<group> face;

  bool isEnabled() const { return on; }
  virtual void setEnabled(bool enabled);
  /// While it is held it ignores touches, but looks as before.
  void hold(bool held);
  enum class states { idle, over, off };  // under the finger, or pressed while the finger has left it
  states getState() const { return state; }
  /// Presses it as a finger would, a moment later.
  void trigger();

 protected:
  control(const place& at, controlHandlers h);
  /// The area that answers, around the middle.
  void setArea(double width, double height);
  virtual bool feel(touch& t);
  virtual void released(touch& t) { handlers.onRelease(t); }
  /// What a control shows when it is pressed, beyond what all do.
  virtual void showPressed(bool) {}
  virtual void showEnabled();

  const controlHandlers handlers;
  double lockTime = 0;    // after a release nothing counts for so long
  double steadyTime = 0;  // the look changes at most so often while the finger moves

 private:
  bool inside(const touch& t) const;
  void press(touch& t);
  void follow(const touch& t);
  void lift(touch& t);
  void look(bool pressed);
  void letGo();
  std::shared_ptr<node> area;
  states state = states::idle;
  int finger = 0;
  bool on = true, waiting = false, locked = false, steady = false, wanted = false;
  moveHandle moving;
};
