#include "app/fonts.h"
#include "stage/label.h"

void defineFonts() {
  using stage::fonts::define;
  const std::string cantarell = "/usr/share/fonts/opentype/cantarell/Cantarell-VF.otf",
                    andika = "/usr/share/fonts/truetype/andika/";
  define(face::BangoPro, "fonts/baloo-2-latin-800-normal.woff", {andika + "Andika-B.ttf", cantarell});
  define(face::Andes, "fonts/nunito-latin-600-normal.woff", {andika + "Andika-R.ttf", cantarell});
  define(face::AndesExtraBold, "fonts/nunito-latin-900-normal.woff", {andika + "Andika-B.ttf", cantarell});
}
