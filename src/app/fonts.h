// The three faces in which the game writes.
#pragma once

namespace face {
inline constexpr const char* BangoPro = "BangoPro";              // plump: titles, banners, names
inline constexpr const char* Andes = "Andes";                    // texts
inline constexpr const char* AndesExtraBold = "AndesExtraBold";  // labels, strong texts
}  // namespace face

void defineFonts();
