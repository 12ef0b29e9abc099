#include "ui/switch.h"

switch_::switch_(const Args& a)
    : control(a.at, {a.onPress, a.onRelease, a.onCancel, a.onEvent}),
      frameOn(a.frameOn),
      frameOff(a.frameOff),
      frameDisabled(a.frameDisabled),
      on(a.initialSwitchState) {
  picture = face->add<sprite>({.file = a.sheet, .frame = on ? frameOn : frameOff});
  setArea(picture->width(), picture->height());
  if (a.label.empty()) return;
  const auto write = [&](color ink, double lower) {
    face->add<stage::label>({.text = a.label,
                             .font = a.font,
                             .size = a.fontSize,
                             .align = a.labelAlign,
                             .ink = ink,
                             .at = {.x = a.labelXOffset, .y = a.labelYOffset + lower}});
  };
  if (a.emboss) {
    write({1, 1, 1, .6f}, 1);
    write({0, 0, 0, .6f}, -1);
  }
  write(a.labelColor, 0);
}

void switch_::setState(bool isOn) {
  on = isOn;
  showEnabled();
}

void switch_::showEnabled() {
  const bool ownLook = !isEnabled() && frameDisabled > 0;
  if (!ownLook) control::showEnabled();
  picture->setFrame(ownLook ? frameDisabled : on ? frameOn : frameOff);
}

bool switch_::feel(touch& t) {
  if (isEnabled()) return control::feel(t);
  handlers.onEvent(t);
  return true;
}

void switch_::released(touch& t) {
  setState(!on);
  control::released(t);
}
