#include "ui/banner.h"
#include "framework/appsize.h"
#include "stage/image.h"

namespace {
constexpr double lift = -6;
constexpr double overlap = 1.01;  // the ends reach over the middle piece by a hair
constexpr double air = 28;        // between the letters and the ribbon's edge, both sides together
}  // namespace

Banner::Banner(const Args& a) : group({.at = a.at}), args(a) {
  build();
  x = a.at.x + AS::w50;
  y = a.at.y + DEFAULT_Y + height() / 2;
}

void Banner::write(const std::string& text) {
  if (text == args.text) return;
  args.text = text;
  build();
}

void Banner::build() {
  clear();
  says = args.text;
  if (args.text.empty()) return;
  const auto letters = [&](color ink, double offset) {
    return make<label>({.text = args.text,
                        .font = args.font,
                        .size = args.fontsize,
                        .ink = ink,
                        .at = {.x = offset, .y = offset, .loose = true}});
  };
  const auto text = letters(args.fontcolor, 0), shadow = letters(args.shadowcolor, SHADOW_OFFSET);
  shadow->visible = !args.noshadow;
  if (args.maxtextwidth > 0)
    for (auto& t : {text, shadow}) t->shrinkTo(args.maxtextwidth);

  const double room = std::max(0., text->width() + air + 2 * TEXTBOX_PADDING);
  // All at full resolution: pieces of different sharpness don't join.
  const auto centre = make<image>({.file = "art/menus/bannercenter.png", .fine = true, .at = {.loose = true}});
  const auto end = [&](double side) {
    auto e = make<image>({.file = "art/menus/bannerleft.png",
                          .fine = true,
                          .at = {.y = lift, .xScale = -side * overlap, .loose = true}});
    e->x = side * (room + e->width()) / 2;
    return e;
  };
  const auto left = end(-1), right = end(1);
  centre->y = lift + (left->height() - centre->height()) / 2;  // their lower edges are flush
  centre->visible = room > 0;
  if (centre->width() > 0) centre->xScale = room / centre->width();
  for (const std::shared_ptr<node>& n :
       {std::shared_ptr<node>(centre), std::shared_ptr<node>(left), std::shared_ptr<node>(right),
        std::shared_ptr<node>(shadow), std::shared_ptr<node>(text)})
    insert(n);
}
