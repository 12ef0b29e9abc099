#include "minigames/balance/mgebspeedindicator.h"
#include <cassert>
#include "app/fonts.h"
#include "stage/label.h"

mgebSpeedIndicator::mgebSpeedIndicator(const Args& a)
    : group({.at = a.at}),
      bg(add<image>({.file = a.bg})),
      fg(add<image>({.file = a.fg})),
      top(a.top),
      bottom(a.bottom) {
  if (!a.text.empty())
    add<label>({.text = a.text, .font = face::Andes, .size = a.fontsize, .at = {.y = bg->height() / 2}})->anchorY = 0;
  setValue(a.value);
}

void mgebSpeedIndicator::setValue(double value) {
  assert(value >= 0 && value <= 1);
  const double travel = std::max(10., bg->height() - bottom - top);
  fg->y = bg->height() / 2 - bottom - fg->height() / 2 - travel * value;
}
