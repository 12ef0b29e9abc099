#include "ui/button.h"
#include "app/tuning.h"
#include "stage/image.h"

button::button(const Args& a) : control(a.at, {a.onPress, a.onRelease, a.onCancel, a.onEvent}), args(a) {
  if (!args.rapidPress) lockTime = B.BUTTON_DELAY_TIME;
  steadyTime = 100;
  showPicture();
  makeLabel();
  if (!args.enabled) setEnabled(false);
}

void button::showPicture() {
  if (picture) picture->destroy();
  picture.reset();
  const place middle{.index = 1};
  if (!args.sheet.empty())
    picture = face->add<sprite>({.file = args.sheet,
                                 .frame = pressed && args.overFrame ? args.overFrame : args.defaultFrame,
                                 .fine = args.fine,
                                 .at = middle});
  else if (!args.defaultFile.empty())
    picture = face->add<image>({.file = pressed && !args.overFile.empty() ? args.overFile : args.defaultFile,
                                .fine = args.fine,
                                .at = middle});
  if (!pressed)
    setArea(args.width > 0 ? args.width
            : picture      ? picture->width()
                           : 0,
            args.height > 0 ? args.height
            : picture       ? picture->height()
                            : 0);
}

void button::showPressed(bool now) {
  if (pressed == now) return;
  pressed = now;
  if (args.overFrame || !args.overFile.empty()) showPicture();
}

void button::makeLabel() {
  if (text) text->destroy();
  text.reset();
  if (args.label.empty()) return;
  const double w = picture ? picture->width() : args.width, h = picture ? picture->height() : args.height;
  const double room = args.labelWidth > 0 ? args.labelWidth : w > 0 ? w - .6 * h : 0;
  const double side = args.labelAlign == alignment::left    ? -room / 2
                      : args.labelAlign == alignment::right ? room / 2
                                                            : 0;
  text = face->add<stage::label>({.text = args.label,
                                  .font = args.font,
                                  .size = args.fontSize,
                                  .ink = args.labelColor,
                                  .at = {.x = side + args.labelXOffset, .y = args.labelYOffset}});
  if (args.labelAlign != alignment::centre) text->anchorX = args.labelAlign == alignment::left ? 0 : 1;
  if (room > 0) text->shrinkTo(room);
}

void button::setLabel(const std::string& t) {
  if (t == args.label) return;
  args.label = t;
  makeLabel();
}
