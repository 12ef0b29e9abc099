#include "items/itemtimer.h"
#include "stage/image.h"

bool itemtimer::add() {
  const int shown = ui->count();
  if (shown == 8) return true;
  ui->add<image>({.file = "art/menus/holdind.png", .at = {.rotation = 45. * shown}})->anchorX = 1;
  return false;
}
