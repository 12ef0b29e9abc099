#include "framework/debugbar.h"
#include "stage/label.h"
#include "stage/shape.h"

const std::string& systemFont() {
  static const std::string name = "system";
  if (!fonts::known(name)) fonts::define(name, "", {"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
  return name;
}

qvDebugTextBar::qvDebugTextBar(const Args& a) : qvSpriteBase(a.at) {
  makeRectangle({.width = a.width,
                 .height = a.height,
                 .look = {.fill = color{0, 0, 0}},
                 .at = {.parent = ui, .x = a.width / 2, .y = a.height / 2}});
  line = make<label>({.font = systemFont(),
                      .size = a.fontsize,
                      .align = alignment::left,
                      .ink = {1, 1, 1},
                      .at = {.parent = ui, .x = 5, .y = 5}});
  line->anchorX = line->anchorY = 0;
  setText(a.text);
}

void qvDebugTextBar::setText(const std::string& text) {
  line->write(text);
  ui->toFront();
}
