#include "framework/addons.h"
#include "framework/appsize.h"
#include "framework/sprite.h"
#include "stage/image.h"
#include "stage/shape.h"

std::shared_ptr<group> colorBorders(double thick) {
  static std::weak_ptr<group> before;
  if (const auto old = before.lock()) old->destroy();
  const auto bars = make<group>();
  auto bar = [&](double left, double top, double width, double height) {
    makeRectangle({.width = width,
                   .height = height,
                   .look = {.fill = color{0, 0, 0}},
                   .at = {.parent = bars, .x = left + width / 2, .y = top + height / 2}});
  };
  bar(-thick, 0, thick, AS::height);
  bar(0, -thick, AS::width, thick);
  bar(AS::width, 0, thick, AS::height);
  bar(0, AS::height, AS::width, thick);
  before = bars;
  return bars;
}

std::shared_ptr<sheet> qvSpriteSheetManager::getSprite(const std::string& name) {
  if (const auto it = made.find(name); it != made.end()) return it->second;
  const auto how = makers.find(name);
  return how == makers.end() ? nullptr : made[name] = how->second();
}
