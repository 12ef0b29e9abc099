#include "items/iteminfo.h"
#include "app/app.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "data/modeluser.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "items/coindisplay.h"
#include "items/itembase.h"
#include "items/itemlook.h"
#include "items/purchase.h"
#include "ui/inks.h"
#include "ui/popups.h"
#include "ui/transitions.h"

namespace {

constexpr color dimmed{.25f, .25f, .25f, .75f};

/// The personality that the item favours; the player learns of it by using the item.
std::string knownFavour(const ItemDef& item) {
  const auto& used = APP->session.user->itemsUsed;
  if (!used.contains(item.id) || used.at(item.id) <= 0) return {};
  std::string favoured;
  double most = 0;
  for (auto& [trait, points] : item.person)
    if (points > most) {
      favoured = trait;
      most = points;
    }
  return favoured;
}

struct effect {
  std::string icon;
  bool good = true;
  int level = 0;  // 1 to 4
};

effect strongestEffect(const ItemDef& item) {
  const std::tuple<const char*, const char*, double> all[] = {{"food", "icon_hunger", item.food},
                                                              {"mood", "icon_mood", item.mood},
                                                              {"energy", "icon_energy", item.energy},
                                                              {"clean", "icon_cleanliness", item.clean},
                                                              {"hp", "icon_health", item.hp}};
  effect best;
  for (auto& [name, icon, value] : all) {
    if (value == 0) continue;
    const double amount = std::abs(value) * (item.uses > 1 ? 100 : 1);
    const auto& steps = B.ITEMINFO_ATTRIBUTE_SCALES.at(name);
    const auto step = std::lower_bound(steps.begin(), steps.end(), amount);
    const int level = step == steps.end() ? 4 : static_cast<int>(step - steps.begin()) + 1;
    if (level > best.level) best = {icon, value > 0, level};
  }
  return best;
}

/// Stands in the row above the price.
layoutPiece inRow(layoutPiece p, double fromLeft) {
  p.anchorX = anchor{standing::left, {"body"}, fromLeft};
  p.anchorY = anchor{standing::center, {"row"}};
  return p;
}

layoutPiece attributeMeter(const ItemDef& item) {
  layoutPiece meter{.name = "attrMeter", .type = pieces::group};
  const effect e = strongestEffect(item);
  for (int i = 1; e.level > 0 && i <= 4; ++i)
    meter.children.push_back({.name = "mark" + std::to_string(i),
                              .type = pieces::image,
                              .x = 42. * i,
                              .filename = "art/menus/meter/" + e.icon +
                                          (i > e.level ? "_gray"
                                           : e.good    ? "_green"
                                                       : "_red") +
                                          ".png"});
  return inRow(meter, 230);
}

layoutPiece usesLine(int uses) {
  return inRow({.name = "uses",
                .type = pieces::text,
                .text = fill(L("ITEMINFO_USES"), {N(uses)}),
                .font = face::Andes,
                .bold = face::AndesExtraBold,
                .fontSize = 30,
                .fontColor = inks::text},
               0);
}

layoutPiece countTag(int count) {
  return {.name = "tagCount",
          .type = pieces::image,
          .anchorX = anchor{standing::right, {"iconBounds"}, -15},
          .anchorY = anchor{standing::bottom, {"iconBounds"}, -30},
          .object = stackBadge(count, 1, 30, 25, {.loose = true})};
}

}  // namespace

point besideCoins(const box& window) { return {AS::w50 - 110.85 + window.left, AS::h50 + 54.4}; }

iteminfo::iteminfo(const Args& a) : args(a) {
  if (!args.item) throw std::invalid_argument("Caller must specify an item to display");
  if (!args.item->def) throw std::invalid_argument("args.item must be an instance of ItemBase");
}

void iteminfo::made() {
  const ItemDef& item = *args.item->def;
  window = openPopup(popups::Basket, {.title = itemTitle(item),
                                      .body = itemDescription(item),
                                      .cancel = args.cancel,
                                      .coin = [this](popup& p) { return buy(p); },
                                      .stands = args.stands,
                                      .onOpened =
                                          [first = args.onOpened](popup& p) {
                                            first(p);
                                            APP->coind->ui->toFront();
                                          },
                                      .more = contents()});
  window->owner = shared_from_this();
  if (item.priceless) window->piece("buttons.cancel")->x = 0;
  setQuantity(1);
  // Also an item that favours nobody has now been looked at: its tile stops asking for a tap.
  auto& user = *APP->session.user;
  if (!user.itemsUsed.contains(item.id) || !user.itemPersonalitySeen.emplace(item.id, 1).second) return;
  if (const auto stamp = window->piece("personalityStamp"))
    after(B.POPUP_TRANSITION_TIME, [stamp] { transitions::itemPurchased(*stamp); });
}

void iteminfo::onDestroy() {
  if (window && !window->destroyed()) window->close(true);
}

popupLayout iteminfo::contents() {
  const ItemDef& item = *args.item->def;
  popupLayout all = args.more;
  all.push_back({.name = "icon", .object = args.item->getIcon({.loose = true})});
  all.push_back({.name = "row",
                 .type = pieces::rect,
                 .width = 10,
                 .height = 74,
                 .anchorY = anchor{standing::topExternal, {"cost"}, 3},
                 .fillColor = color{1, 1, 1, 0}});
  all.push_back({.name = "body", .width = 410, .anchorX = anchor{.offset = 128}, .within = {"title", "row"}});
  all.push_back(attributeMeter(item));
  if (item.uses > 1) all.push_back(usesLine(item.uses));
  if (args.item->getCount() > 1) all.push_back(countTag(args.item->getCount()));
  if (const std::string trait = knownFavour(item); !trait.empty())
    all.push_back(inRow(
        {.name = "personalityStamp", .type = pieces::image, .filename = "art/particles/stamps/stamp_" + trait + ".png"},
        135));
  const popupLayout locked{{.name = "background", .strokeColor = dimmed, .fillColor = dimmed},
                           {.name = "decrement", .tint = dimmed},
                           {.name = "increment", .tint = dimmed}};
  all.push_back({.name = "quantity",
                 .children = item.priceless ? locked : popupLayout{arrow("decrement", -1), arrow("increment", 1)}});
  return all;
}

layoutPiece iteminfo::arrow(const std::string& name, int step) {
  return {.name = name,
          .type = pieces::button,
          .tint = color{},
          .rapidPress = true,
          .onRelease = [] { return false; },
          .onEvent = whileHere([this, step](touch& t) { feelArrow(t, step); })};
}

/// The first step comes at once, so that the quickest click counts too.
void iteminfo::feelArrow(const touch& t, int step) {
  const bool over = t.target->contentBounds().contains(t.at());
  const bool pressed = t.phase == touch::began || (t.phase == touch::moved && over && focusOf(t.id).get() == t.target);
  if (!pressed)
    counting.cancel();
  else if (!counting.running())
    count(step, 1);
}

void iteminfo::count(int step, int n) {
  setQuantity(quantity + step);
  counting = after(500. / n, [=, this] { count(step, n + 1); });
}

void iteminfo::setQuantity(int wanted) {
  if (args.item->def->priceless) return showPrice();
  wanted = std::clamp(wanted, 1, mostAtOnce);
  if (std::exchange(quantity, wanted) == wanted) return;
  window->piece<formattedText>("quantity.label")->write(N(quantity));
  showPrice();
}

void iteminfo::showPrice() {
  const bool forSale = !args.item->def->priceless;
  const std::int64_t price = std::int64_t{args.item->def->cost} * quantity;
  const bool tooDear = forSale && !canAfford(price);
  const auto text = window->piece<formattedText>("cost.label");
  if (!forSale) text->setSize(B.ITEM_COST_PRICELESS_FONT_SIZE);
  text->write(forSale ? N(price) : L("ITEM_COST_PRICELESS"));
  text->setColor(tooDear ? inks::warning : inks::text);
  const auto tag = window->piece("cost.tag");
  tag->visible = forSale;
  tag->x = -text->width() / 2;
  text->x = forSale ? tag->width() / 2 : 0;
  window->piece("warning")->visible = tooDear;
  window->piece("buttons.coin")->visible = forSale && !tooDear;
}

/// The coins are counted again: they may have gone since the price was shown.
bool iteminfo::buy(popup& p) {
  if (!args.item->def->priceless && !buyItem(*args.item, quantity)) {
    showPrice();
    return false;
  }
  if (args.coin(p)) return true;
  if (!destroyed()) setQuantity(1);
  return false;
}
