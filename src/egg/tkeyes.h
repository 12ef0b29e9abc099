// A creature's two eyes: they show an expression from the sheet of the eye item, and blink by themselves.
#pragma once
#include "data/eggmoods.h"
#include "stage/image.h"

struct ItemDef;
struct eggBody;

class tkeyes : public stage::group {
 public:
  struct Args {
    const ItemDef& def;
    const eggBody* bodydat = nullptr;  // without it they know no needs
    stage::place at;
  };
  explicit tkeyes(const Args& a);

  /// The same two pictures for as long as these eyes last, whatever they show.
  std::shared_ptr<stage::sprite> le, re;
  eyestate lstate = eyestate::open, rstate = eyestate::open;

  void gotoState(eyestate left, eyestate right);
  void gotoState(eyestate both) { gotoState(both, both); }
  /// Shows the expression for this value of a meter. Without `force`, the same value as last time does nothing.
  void gotoEyes(double value, bool force, eggstat meter);
  /// Moves both away from where they rest.
  void look(stage::point offset);
  /// Takes over what the other eyes show between their blinks.
  void takeOver(const tkeyes& other);
  void update();

  const double spread, eyedy;  // where the right one rests

 private:
  struct both {
    eyestate left, right;
  };
  const eggBody* const bodydat;
  const double blinkmin, blinkmax;
  std::optional<double> lastValue, blinkDue;
  std::optional<both> beforeBlink;
};
