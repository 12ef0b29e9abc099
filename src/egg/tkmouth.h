// A creature's mouth: one shape from the sheet of the mouth item. Eating moves by itself.
#pragma once
#include "data/eggmoods.h"
#include "stage/image.h"

struct ItemDef;
struct eggBody;

class tkmouth : public stage::group {
 public:
  struct Args {
    const ItemDef& def;
    const eggBody* bodydat = nullptr;  // without it, it knows no needs
    stage::place at;
  };
  explicit tkmouth(const Args& a);

  std::shared_ptr<stage::sprite> mouth;
  mouthstate state = mouthstate::smile;
  const double dy;  // the opening lies this far below the part's own y

  void gotoState(mouthstate shape);
  /// Shows the shape for this value of a meter. Without `force`, the same value as last time does nothing.
  void gotoMouth(double value, bool force, eggstat meter);

 private:
  const eggBody* const bodydat;
  std::optional<double> lastValue;
};
