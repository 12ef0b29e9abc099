#include "places/yard/zooitem.h"
#include "app/fonts.h"
#include "data/modeluser.h"
#include "framework/localizer.h"
#include "stage/clock.h"
#include "stage/image.h"
#include "stage/label.h"
#include "stage/shape.h"
#include "ui/inks.h"

using namespace stage;

void addPortrait(group& into, const EncyclopediaEntry& entry, point at, double side) {
  const auto picture = into.add<image>({.file = "art/critters/" + entry.kind() + ".png", .at = {.x = at.x, .y = at.y}});
  picture->setScale(side / std::max({side, picture->width(), picture->height()}));
}

zooitem::zooitem(const Args& a) : group({.at = a.at}), entry(a.entry) {
  const auto bar = add<image>({.file = "art/menus/Encyclopedia/bar.png"});
  const double left = -bar->width() / 2;
  const auto write = [&](const std::string& text, const char* font, double from, double room) {
    const auto l =
        add<label>({.text = text, .font = font, .size = 26, .ink = inks::white, .at = {.x = left + from + room / 2}});
    l->shrinkTo(room);
  };
  const std::tm day = clock::local(static_cast<std::int64_t>(entry->timestamp));
  write(std::to_string(day.tm_year - 100) + "/" + std::to_string(day.tm_mon + 1) + "/" + std::to_string(day.tm_mday),
        face::Andes, 16, 92);
  addPortrait(*this, *entry, {left + 156, 0}, .9 * bar->height());
  write(entry->name, face::AndesExtraBold, 210, 200);
  write(L("critTitle_" + entry->kind()), face::Andes, 420, 210);
  outline = makeRectangle({.width = bar->width(),
                           .height = bar->height(),
                           .corner = 24,
                           .look = {.fill = {}, .stroke = color{1, .82f, .1f}, .strokeWidth = 7},
                           .at = {.visible = false, .loose = true}});
  insert(outline);
}
