/*
 * Builds a bar, an optional icon and a number, and places the number by which of them are shown.
 */
#include "minigames/valuefield.h"
#include "app/fonts.h"
#include "framework/localizer.h"
#include "ui/inks.h"

namespace {
constexpr double textSize = 46, inset = 14;  // clear of the bar's round end
}

valueField::valueField(const Args& a) : group({.at = a.at}) {
  bg = add<image>({.file = a.background, .at = {.visible = !a.hideBackground}});
  const double half = bg->width() / 2;
  if (!a.icon.empty()) icon = add<image>({.file = a.icon, .at = {.x = -half, .scale = a.iconScale}});
  txt = add<label>({.text = "0", .font = face::AndesExtraBold, .size = textSize, .ink = inks::white, .at = {.y = -1}});
  const double afterIcon = (icon ? icon->boundsInParent().right : -half) + 6;
  // On a bar the number is anchored at its right edge, so more digits grow to the left; with the
  // bar hidden it starts 6 after the icon and grows to the right.
  txt->anchorX = a.hideBackground ? 0 : 1;
  txt->x = (a.hideBackground ? afterIcon : half - inset) + a.textOffset;
}

valueField& valueField::setText(double value) { return setText(N(static_cast<long long>(std::floor(value)))); }

valueField& valueField::setText(const std::string& text) {
  txt->write(text);
  return *this;
}
