// The colours in which popups, dialogs and banners write.
#pragma once
#include "stage/geometry.h"

namespace inks {
inline constexpr stage::color text{.243f, .192f, .467f};   // on paper
inline constexpr stage::color ribbon{.388f, .322f, .71f};  // on title ribbons
inline constexpr stage::color violet{.365f, .275f, .8f};
inline constexpr stage::color warning{.827f, .161f, .282f};
inline constexpr stage::color white{1, 1, 1};
}  // namespace inks
