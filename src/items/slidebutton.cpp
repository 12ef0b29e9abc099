#include "items/slidebutton.h"
#include "stage/image.h"
#include "stage/shape.h"

slidebutton::slidebutton(const Args& a)
    : qvButtonBase({.at = a.at, .enabled = a.enabled, .clickFunc = a.clickFunc}),
      knob(a.knob),
      left(a.left),
      right(a.right),
      onRelease(a.endclick) {
  if (knob)
    ui->insert(knob);
  else if (!a.img.empty())
    knob = ui->add<image>({.file = a.img});
  else
    knob = ui->add<rectangle>({.width = 50, .height = 50});
  knob->x = -knob->boundsInParent().width() / 2;
}

bool slidebutton::onClick(touch& t) {
  if (!enabled()) return true;
  if (!t.keep()) return false;
  const bool now =
      onRelease ? t.phase == touch::ended && ui->contentBounds().contains(t.at()) : t.phase == touch::began;
  if (!now) return true;
  knob->x = -knob->x;
  ui->postHere(::click{.target = self<qvSpriteBase>(), .x = t.x, .y = t.y, .selected = atRight()});
  return true;
}
