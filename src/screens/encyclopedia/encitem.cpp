#include "screens/encyclopedia/encitem.h"
#include <fmt/format.h>
#include "data/critterdata.h"
#include "data/eggbody.h"
#include "data/modelhouse.h"
#include "egg/eggshell.h"
#include "framework/localizer.h"
#include "items/itemlook.h"
#include "screens/pagekit.h"
#include "stage/clock.h"

namespace {

constexpr double barLeft = 166, barY = 20;

std::string portrait(const std::string& kind) { return "art/critters/" + kind + ".png"; }

}  // namespace

std::string durationToString(double seconds) {
  auto left = static_cast<long long>(seconds);
  std::string text;
  for (const auto& [unit, letter] : {std::pair{86400, 'd'}, {3600, 'h'}, {60, 'm'}, {1, 's'}}) {
    if (left >= unit) text += std::to_string(left / unit) + letter;
    left %= unit;
  }
  return text;
}

encEntry encEntry::ofKind(const CritterKind& kind, bool hasHatched) {
  return {categories::critter, "#" + std::to_string(kind.critterno),
          L(hasHatched ? "critTitle_" + kind.id : "undiscoveredEggType"),
          hasHatched ? portrait(kind.id) : eggshell::bodyFile("bodyUndiscovered")};
}

encEntry encEntry::ofEggType(const std::string& eggType) {
  return {categories::egg, durationToString(eggshell::typeNamed(eggType).hatchtime), L(eggType + "EggType"),
          "art/iap/" + eggType + ".png"};
}

encEntry encEntry::ofHatched(const CritterRecord& critter) {
  const std::tm day = clock::local(static_cast<std::int64_t>(critter.timestamp));
  return {categories::hatch, fmt::format("{}/{}/{}", day.tm_year - 100, day.tm_mon + 1, day.tm_mday), critter.name,
          portrait(critter.id)};
}

encitem::encitem(const Args& a) : qvSpriteBase(a.at), item(a.item) {
  bg = ui->add<image>({.file = "art/menus/Encyclopedia/bar.png", .at = {.x = barLeft, .y = barY}});
  bg->anchorX = 0;
  dw = bg->width(), dh = bg->height();
  const bool dated = item.category == encEntry::categories::hatch;
  addShadowed(*ui, {.text = item.number,
                    .font = dated ? face::Andes : face::BangoPro,
                    .size = dated ? 22. : 30.,
                    .mostWide = .14 * dw,
                    .anchor = {.5, .5},
                    .at = {.x = along(.095), .y = barY}});
  addShadowed(
      *ui,
      {.text = item.name, .size = 30, .mostWide = .64 * dw, .anchor = {.5, .5}, .at = {.x = along(.65), .y = barY}});
  show();
}

double encitem::along(double share) const { return barLeft + share * dw; }

void encitem::show() {
  if (!icon) useNormal();
}

void encitem::useNormal(const std::string& picture) {
  hide();
  icon = ui->add<image>({.file = picture.empty() ? item.picture : picture,
                         .at = {.x = along(.24), .y = barY, .index = ui->indexOf(*bg) + 1}});
  fitInto(*icon, .9 * dh, .9 * dh, 1);
}

void encitem::onThumbClick(const touch& t) { ui->postHere(thumbTouch{t}); }

void encitem::hide() {
  if (icon) std::exchange(icon, nullptr)->destroy();
}

void encitem::select() {
  if (glow) return;
  glow = ui->add<image>({.file = "art/menus/itemglow.png",
                         .width = 1.2 * dw,
                         .height = 1.5 * dh,
                         .at = {.x = along(.5), .y = barY, .index = 1}});
}

void encitem::deselect() {
  if (glow) std::exchange(glow, nullptr)->destroy();
}

void encitem::showRemove() {
  ui->add<button>({.defaultFile = "art/menus/bcancel.png",
                   .onRelease = [this] { ui->postHere(remove{self<encitem>()}); },
                   .at = {.x = along(1), .y = barY, .scale = .7, .id = "remove"}});
}
