#include "items/invtapper.h"
#include "app/app.h"
#include "app/tuning.h"
#include "stage/shape.h"

InvTapper::InvTapper(const Args& a) : qvSpriteBase(a.at) {
  makeDisc({.radius = B.invSelectHoldRadius, .look = {.fill = color{1, 1, 0}}, .at = {.parent = ui}});
  makeDisc({.radius = .8 * B.invSelectHoldRadius, .look = {.fill = color{0, 0, 0}}, .at = {.parent = ui}});
  clear();
}

void InvTapper::update() {
  qvSpriteBase::update();
  if (!stime) stime = APP->gtime + B.invSelectHoldTime;
  p = 1 - std::clamp((*stime - APP->gtime) / B.invSelectHoldTime, 0., 1.);
  ui->visible = !done();
  ui->setScale(1 - p);
}

void InvTapper::clear() {
  stime.reset();
  p = 0;
  ui->visible = false;
}
