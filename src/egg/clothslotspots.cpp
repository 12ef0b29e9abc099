#include "egg/clothslotspots.h"

const clothSlot& getMSlot(int slot) {
  static const stage::color none{0, 0, 0, 0};
  static const std::array<clothSlot, 9> slots = {{
      {.cloth = true, .o = 1},                                  // hats
      {.cloth = true, .o = 1},                                  // hair
      {.cloth = true, .o = 1, .free = true, .nolim = true},     // what is pinned on anywhere
      {.cloth = true, .o = 1, .nolim = true, .preview = true},  // jewellery, ties, scarves
      {.cloth = true, .o = 1, .fy = 200., .free = true},        // glasses
      {.cloth = true, .o = 1, .fy = 200.},                      // suits and dresses
      {.o = 10, .free = true, .nolim = true},                   // stickers, and everything else
      {.cloth = true, .o = 1, .fy = 170., .bgc = none},         // eyes
      {.cloth = true, .o = 1, .fy = 240., .bgc = none},         // mouth
  }};
  return slots[static_cast<std::size_t>(slot >= 1 && slot <= 9 ? slot : 7) - 1];
}
