#include "framework/debugbar.h"
#include <fmt/format.h>
#include <malloc.h>
#include <numeric>
#include "framework/appsize.h"
#include "framework/qvmath.h"
#include "stage/label.h"
#include "stage/picture.h"
#include "stage/shape.h"

const std::string& systemFont() {
  static const std::string name = "system";
  if (!fonts::known(name)) fonts::define(name, "", {"/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"});
  return name;
}

qvDebugTextBar::qvDebugTextBar(const Args& a) : qvSpriteBase(a.at), room(a.width - 10) {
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
  AS::scaleTo(*line, line->width(), room, 1);
  ui->toFront();
}

void qvDebugTextBar::showFigures(double idiff) {
  if (idiff <= 0) return;
  rates.push_back(roundUp(1000 / idiff));
  if (rates.size() > 30) rates.pop_front();
  const double rate = std::accumulate(rates.begin(), rates.end(), 0.) / static_cast<double>(rates.size());
  const double memory = static_cast<double>(mallinfo2().uordblks) / 1024;
  const double pictures = static_cast<double>(picture::memory()) / 1048576;
  setText(fmt::format("FPS: {:2.1f}  MEM:{:6.1f}Kb  VMEM:{:6.3f}Mb", rate, memory, pictures));
}
