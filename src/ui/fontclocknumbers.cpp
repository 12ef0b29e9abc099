/*
 * Picks the frame for a clock's sign from one sheet of pictures.
 */
#include "ui/fontclocknumbers.h"

std::shared_ptr<stage::sprite> fontClockNumbers::get(char sign, const stage::place& at) {
  // In ASCII ':' comes right after '9', so it gets frame 11.
  if (sign < '0' || sign > ':') return {};
  return stage::make<stage::sprite>(
      {.file = "art/microgames/clocknumbers_white.png", .frame = sign - '0' + 1, .at = at});
}
