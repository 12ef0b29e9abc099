#include "minigames/balance/windvane.h"
#include "minigames/balance/balancewind.h"

namespace {
/// A full turn begins at the 13th of a sheet's 16 frames.
int frameAt(double turns) { return (static_cast<int>(16 * turns) + 12) % 16 + 1; }
}  // namespace

windVane::windVane(const Args& a)
    : group(a),
      arrow(add<sprite>({.file = balanceArt("mg_eb_weathervane"), .frame = 16})),
      spinner(add<sprite>({.file = balanceArt("mg_eb_weathervane_egg"), .frame = 16, .at = {.index = 1}})) {
  spinner->y = 17 - (arrow->height() + spinner->height()) / 2;
}

void windVane::pointTo(double direction) { arrow->setFrame(frameAt(onCircle(direction - 11.25) / 360)); }

void windVane::spin(double ms, double strength) {
  turns += ms / (EB.windSpeedAnimPeriod * std::clamp(1 - strength / 3, .2, 1.));
  spinner->setFrame(frameAt(turns));
}
