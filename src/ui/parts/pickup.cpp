#include "ui/parts/pickup.h"
#include "framework/appsize.h"
#include "stage/image.h"

pickup::pickup(const particleArgs& a, const std::string& file) : qv3DParticle(a), value(a.pargs.value) {
  bounce = a.pargs.bounce.value_or(.8);
  friction = .15;
  const auto picture = make<image>({.file = file, .at = {.parent = ui}});
  picture->y = -picture->height() / 2;
  if (a.pargs.notouch) return;
  ui->onTouch([this](touch&) {
    complete(true);
    onground = true;
    return false;
  });
}

void pickup::update() {
  if (!onground) qv3DParticle::update();
}

void pickup::update3D() {
  qv3DParticle::update3D();
  // One that is on its way back may still be beyond the edge.
  if ((x - sizew < 0 && vx < 0) || (x + sizew > AS::width && vx > 0)) vx = -vx * bounce;
  y = std::min(y, pargs.maxy.value_or(AS::height));
}

void pickup::onSettle() {
  complete();
  onground = true;
}

void pickup::onDestroy() {
  complete();
  qv3DParticle::onDestroy();
}
