#include "places/signpost.h"
#include "app/app.h"
#include "data/modelhouse.h"
#include "framework/appsize.h"
#include "framework/pngfont.h"
#include "places/navhelpers.h"
#include "seasons/moonphases.h"

bool signpost::stands(const nhoodLot& lot) { return !lot.art(&HouseState::signs, "sign").img.empty(); }

signpost::signpost(const Args& a) : group({.at = a.at}), lot(a.lot) {
  const signEntry& sign = lot.art(&HouseState::signs, "sign");
  bg = add<image>({.file = sign.img, .at = {.scale = sign.scale}});
  const double w = bg->width() * sign.scale, h = bg->height() * sign.scale;
  bg->x = AS::width - w / 2 + 1;
  bg->y = AS::height - h / 2 + 4;

  const auto icon = add<image>({.file = "art/menus/nhood/npsignegg.png", .at = {.scale = 1.052631579}});
  const double iconWidth = icon->width() * icon->xScale;
  icon->x = bg->x - w / 2 + iconWidth + sign.contentX + 18;
  icon->y = bg->y + sign.contentY - 10;
  if (!lot.house) return;
  addEggs(icon->x + iconWidth / 2 + 15, icon->y + 25);
  if (lot.house->housetype == "haunted") addMoon();
  onTouch([this](touch& t) {
    if (!tapped.by(t, *this)) return false;
    gotoHouse(lot.house, "vHouse");
    return true;
  });
}

void signpost::addEggs(double left, double y) {
  static const qvPngFont digits{.folder = "art/fonts", .prefix = "y", .scale = 2.4, .charw = 24};
  const auto count = digits.getImg(std::to_string(lot.house->eggs.size()), {.rotation = .7 * 34, .loose = true});
  if (!count) return;
  count->x = left + count->width() * count->xScale / 2;
  count->y = y;
  insert(count);
}

/// At home it is always full.
void signpost::addMoon() {
  static const std::map<std::string, int> pictures{{"full", 1}, {"last", 2}, {"new", 3}, {"first", 4}};
  const int n = APP->session.visiting ? pictures.at(moonPhase()) : 1;
  const auto moon = add<image>({.file = "art/hauntedhouse/alert_moon_" + std::to_string(n) + ".png"});
  moon->x = bg->x + (bg->width() * bg->xScale - moon->width()) / 2 - 4;  // on the board's upper right corner
  moon->y = bg->y - bg->height() * bg->yScale / 2 + 112;
}
