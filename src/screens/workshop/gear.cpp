#include "screens/workshop/gear.h"
#include "framework/qvcolor.h"
#include "stage/image.h"

gear::gear(const Args& a)
    : qvSpriteBase(a.at),
      ox(a.at.x),
      oy(a.at.y),
      dir(a.dir),
      wheel(ui->add<image>({.file = "art/menus/settings/gear.png", .fine = a.at.scale > 1})) {
  if (a.tint) wheel->tint = qvUColor::ink(0xffffc8);
  setRate(a.rate);
  if (!a.fn) return;
  ui->onTouch([this, fn = a.fn](touch& t) {
    if (t.phase != touch::began) return false;
    fn(*this);
    return true;
  });
}

void gear::update() {
  qvSpriteBase::update();
  wheel->rotation += rate;
}
