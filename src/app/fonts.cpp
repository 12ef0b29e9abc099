#include "app/fonts.h"
#include "stage/label.h"

void defineFonts() {
  using stage::fonts::define;
  define(face::BangoPro, "fonts/baloo-2-latin-800-normal.woff");
  define(face::Andes, "fonts/nunito-latin-600-normal.woff");
  define(face::AndesExtraBold, "fonts/nunito-latin-900-normal.woff");
  // They lend, for names, what these lack: Greek, Cyrillic, Hebrew and Arabic; Chinese, Japanese and Korean.
  define("DejaVu", "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf");
  define("WenQuanYi", "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc");
}
