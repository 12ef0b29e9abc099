#include "items/infopanel.h"
#include "app/app.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "data/modelhouse.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "items/dialogbuy.h"
#include "items/itembase.h"
#include "items/itemlook.h"
#include "items/purchase.h"
#include "stage/image.h"
#include "ui/addondialog.h"
#include "ui/button.h"
#include "ui/scrim.h"
#include "ui/tap.h"

namespace {
std::string panelArt(const std::string& name) { return "art/menus/inventory/" + name + ".png"; }
}  // namespace

infoPanel::infoPanel(const Args& a) : qvSpriteBase(a.at), args(a) {
  const point middle = ui->toLocal({AS::w50, AS::h50});
  if (!a.nobg)
    makeScrim(B.stopBGAlpha, {.parent = ui, .x = middle.x, .y = middle.y})->onTouch([this](touch& t) {
      const bool beside = !sheet->contentBounds().contains(t.at());
      if (t.keep() && t.phase == touch::ended && beside && !asking) report(infoCommand::bgclose);
      return true;
    });
  const bool sells = !a.nobuy && !APP->session.intutorial;
  sheet = ui->add<group>({});
  const auto bg =
      sheet->add<image>({.file = panelArt(sells ? "bgdescbuybig" : "bgdescbig"), .fine = true, .at = {.scale = 1.3}});
  bg->onTouch([](touch& t) { return t.keep(); });
  paper = bg->boundsInParent();
  sheet->x = a.centered ? middle.x : std::max(a.width / 2 - 140, paper.right);
  sheet->y = a.height / 2 - (sells ? 0 : 20);
  if (a.centered) followWindow(*this, [this, middle](const box& window) { sheet->y = middle.y + window.top / 2; });
  describe(sells);
  showCount();
  sheet->add<button>({.defaultFile = "art/menus/panelinfoclose.png",
                      .onRelease = [this] { close(); },
                      .at = {.x = paper.right - 30, .y = paper.top + 30, .scale = .8, .id = "close"}});
  if (sells) addBuySection();
}

void infoPanel::describe(bool sells) {
  const ItemDef& item = *args.item->def;
  picture = args.item->getIcon({.parent = sheet, .x = paper.left + 156, .y = paper.top + 227});
  fitInto(*picture, 215, 215);
  const double column = paper.left + 310, wide = paper.width() / 2;
  const auto name = sheet->add<label>(
      {.text = itemTitle(item), .font = face::BangoPro, .size = 35, .at = {.x = column, .y = paper.top + 110}});
  name->anchorX = 0;
  name->shrinkTo(wide);
  const auto words =
      sheet->add<formattedText>({.text = itemDescription(item), .fontSize = 30, .width = std::round(wide / 16) * 16});
  words->fitInto(0, sells ? 190 : 250);
  words->x = column + words->width() / 2;
  words->y = paper.top + 145 + words->height() / 2;
}

void infoPanel::showCount() {
  if (args.nocount) return;
  if (badge) badge->destroy();
  badge = stackBadge(args.item->getCount(), 1, B.itemCountFontSize + 4, B.itemCountFontSize - 1, {.parent = sheet});
  badge->x = picture->x + 60 + badge->width() / 2;
  badge->y = picture->y + 60 + badge->height() / 2;
}

void infoPanel::addBuySection() {
  const bool priceless = args.item->def->priceless;
  const auto picker = sheet->add<group>({.at = {.x = paper.left + 500, .y = paper.bottom - 200}});
  picker->add<image>({.file = panelArt("bgbuycount")});
  amount = picker->add<label>({.font = face::AndesExtraBold, .size = 44});
  for (const int step : {-1, 1}) {
    const auto arrow = picker->add<image>(
        {.file = panelArt("arrowright"),
         .fine = true,
         .at = {.x = 105. * step, .xScale = 2. * step, .yScale = 2, .id = step < 0 ? "fewer" : "more"}});
    if (!priceless) whenTapped(*arrow, [this, step] { setQuantity(quantity + step); });
  }
  picker->grey = priceless;

  const double row = paper.bottom - 105;
  sheet->add<image>({.file = panelArt("dollarsign"), .at = {.x = paper.left + 100, .y = row}});
  const auto price = [&](color ink, double offset) {
    const auto l = sheet->add<label>({.font = face::AndesExtraBold,
                                      .size = priceless ? B.ITEM_COST_PRICELESS_FONT_SIZE : 62,
                                      .ink = ink,
                                      .at = {.x = paper.left + 150 + offset, .y = row + offset}});
    l->anchorX = 0;
    return l;
  };
  totalShadow = price({0, 0, 0}, 2);
  total = price({1, .98f, .38f}, 0);
  const auto buy = sheet->add<image>(
      {.file = "art/menus/bok.png",
       .at = {.x = paper.right - 115, .y = row, .scale = 1.3, .visible = !priceless, .id = "purchase"}});
  whenTapped(*buy, [this](touch& t) {
    fingers::countOnce(t, B.BUTTON_DELAY_TIME);
    purchase();
  });
  const auto begun = APP->session.infoPanelQuantity;
  setQuantity(begun.value_or(1));
  if (begun) after(1, [this] { purchase(); });
}

void infoPanel::setQuantity(int wanted) {
  const ItemDef& item = *args.item->def;
  quantity = std::clamp(wanted, 0, mostAtOnce);
  amount->write(N(quantity));
  for (auto& l : {total, totalShadow})
    l->write(item.priceless ? L("ITEM_COST_PRICELESS") : N(std::int64_t{item.cost} * quantity));
}

void infoPanel::purchase() {
  const std::int64_t price = std::int64_t{args.item->def->cost} * quantity;
  if (price == 0 || args.item->def->priceless || std::exchange(asking, true)) return;
  APP->session.infoPanelQuantity = quantity;
  APP->dialogs->open<dialogBuy>({.total = APP->session.house ? APP->session.house->coins : 0,
                                 .cost = price,
                                 .itemsrc = args.item->getIcon({.loose = true}),
                                 .callback = whileHere([this](const std::string& key) { answered(key); })});
}

void infoPanel::answered(const std::string& key) {
  asking = false;
  if (key != "buy" || !buyItem(*args.item, quantity)) return;
  APP->session.infoPanelQuantity.reset();
  showCount();
  setQuantity(1);
  for (const auto cmd : {infoCommand::newitem, infoCommand::layout, infoCommand::close}) report(cmd);
}

void infoPanel::close() {
  APP->session.infoPanelQuantity.reset();
  report(infoCommand::close);
}

void infoPanel::report(infoCommand::commands cmd) {
  if (args.fn) args.fn({cmd, args.item});
}
