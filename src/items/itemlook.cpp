#include "items/itemlook.h"
#include "app/fonts.h"
#include "data/itemdef.h"
#include "framework/localizer.h"
#include "stage/image.h"
#include "stage/label.h"
#include "ui/inks.h"

using namespace stage;

std::string itemTitle(const ItemDef& item) { return L(item.title.empty() ? "itm_" + item.id : item.title); }
std::string itemDescription(const ItemDef& item) { return L(item.desc.empty() ? "itmd_" + item.id : item.desc); }

std::string stackText(int count) { return count > 99 ? "99+" : std::to_string(count); }

std::shared_ptr<group> stackBadge(int count, double discScale, double size, double crowdedSize, const place& at) {
  auto badge = make<group>({.at = at});
  badge->add<image>({.file = "art/menus/inventory/icon_stacking_large.png", .at = {.scale = discScale}});
  const double room = .72 * badge->width();
  badge
      ->add<label>({.text = stackText(count),
                    .font = face::AndesExtraBold,
                    .size = count > 99 ? crowdedSize : size,
                    .ink = inks::white})
      ->shrinkTo(room);
  return badge;
}

void fitInto(node& n, double width, double height, double most) {
  if (n.width() <= 0 || n.height() <= 0) return;
  n.setScale(std::min({width / n.width(), height / n.height(), most}));
}
