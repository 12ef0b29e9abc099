#include "care/meters/meterfan.h"
#include <numbers>
#include "care/comfort.h"
#include "data/modelegg.h"
#include "framework/qvcolor.h"
#include "stage/image.h"
#include "stage/shape.h"

namespace {

struct dialIcon {
  std::string name;
  double scale, dy;
};
const std::map<std::string, dialIcon> icons{{"mood", {"Mood", 1.4, 0}},
                                            {"food", {"Food", 1.4, -4}},
                                            {"clean", {"Clean", 1, -5}},
                                            {"energy", {"Energy", .8, -4}}};

/// Green in the range, and from yellow to red away from it.
color inkOf(double value, const comfortRange& range, double max) {
  if (range.contains(value)) return qvUColor::ink(0x00c800);
  return {1, static_cast<float>(value > range.high ? (max - value) / (max - range.high) : value / range.low), 0};
}

}  // namespace

meterFan::meterFan(const Args& a) : qvSpriteBase(a.at) {
  fan = ui->add<group>({});
  const auto back = ui->add<image>({.file = "art/menus/metershadow.png"});
  back->anchorX = back->anchorY = 0;
  const double middle = back->width() / 2;
  fan->x = middle, fan->y = 2;
  pointer = ui->add<image>({.file = "art/menus/meterpointer5.png", .at = {.x = middle, .xScale = 1.5}});
  pointer->anchorY = 0;
  const dialIcon& icon = icons.at(a.type);
  ui->add<image>(
      {.file = "art/menus/icon" + icon.name + ".png", .at = {.x = middle, .y = 12 + icon.dy, .scale = icon.scale}});
}

void meterFan::setEgg(const std::shared_ptr<modelEgg>& shown, eggstat stat) {
  egg = shown;
  prop = stat;
  maxvalue = egg->spec(prop).max;
  if (maxvalue <= 0) return;
  constexpr int last = 36;
  for (int i = 0; i <= last; ++i) {
    const double share = static_cast<double>(i) / last, angle = share * std::numbers::pi;
    makeLine({.points = {{}, point{std::cos(angle), std::sin(angle)} * 43},
              .ink = inkOf((1 - share) * maxvalue, comfortRange(egg->spec(prop)), maxvalue),
              .width = 4,
              .at = {.parent = fan}});
  }
  update();
}

void meterFan::setValue(double value) {
  if (maxvalue > 0) pointer->rotation = (1 - std::clamp(value / maxvalue, 0., 1.)) * 180 - 90;
}

void meterFan::update() {
  qvSpriteBase::update();
  if (egg) setValue(egg->at(prop).value);
}
