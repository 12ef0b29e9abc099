#include "app/fonts.h"
#include "stage/label.h"

void defineFonts() {
  using stage::fonts::define;
  define(face::BangoPro, "fonts/baloo-2-latin-800-normal.woff");
  define(face::Andes, "fonts/nunito-latin-600-normal.woff");
  define(face::AndesExtraBold, "fonts/nunito-latin-900-normal.woff");
}
