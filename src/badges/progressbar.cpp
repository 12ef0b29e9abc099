#include "badges/progressbar.h"
#include "app/fonts.h"
#include "badges/badgelook.h"
#include "framework/localizer.h"
#include "stage/shape.h"

namespace {
constexpr double BORDER_WIDTH = 4;
constexpr color fillInk{.525f, .871f, .384f};
}  // namespace

progressbar::progressbar(const Args& a) : group({.at = a.at}) { setProgress(a.value, a.max); }

void progressbar::setProgress(double value, double max) {
  clear();
  value = std::min(value, max);
  const auto tube = add<image>({.file = badgeArt("progressbar_container")});
  const double wide = tube->width() - 2 * BORDER_WIDTH, high = tube->height() - 2 * BORDER_WIDTH;
  if (value > 0) {
    const auto filled = add<group>({});
    filled->add<rectangle>({.width = wide, .height = high, .corner = high / 2, .look = {fillInk}});
    filled->clipTo(box{-wide / 2, -high / 2, wide * (value / max - .5), high / 2});
  }
  add<label>({.text = N(std::llround(value)) + " / " + N(std::llround(max)), .font = face::AndesExtraBold, .size = 22});
}
