#include "screens/adoption/eggpanel.h"
#include "app/textbox.h"
#include "app/tuning.h"
#include "data/eggbody.h"
#include "egg/eggshell.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "items/purchase.h"
#include "screens/pagekit.h"
#include "ui/backdrop.h"
#include "ui/inks.h"

namespace {

const std::string panelArt = "art/menus/adoption/";
constexpr color purple{.427f, .161f, .451f};
constexpr double margin = 34;  // inside the card's seam
constexpr int clockFrame = 1, firstMarkFrame = 2;

/// The longest word leaves room for the marks, and the others are as large as it is.
double sizeOfRows(const std::vector<std::string>& words) {
  constexpr double largest = 38, mostWide = 215;
  double widest = mostWide;
  for (auto& w : words) widest = std::max(widest, fonts::widthOf(w, face::BangoPro, largest));
  return largest * mostWide / widest;
}

}  // namespace

eggPanel::eggPanel(const Args& a) : group({.at = a.at}) {
  bg = add<steadyBackdrop>({.file = panelArt + "bgstats.png"});
  bg->hitTestable = true;
  bg->onTouch([](touch&) { return true; });
  stand = add<group>({});
  fg = addStrip(*this, panelArt + "bgstatsover.png", AS::height);
  tg = add<group>({});
  writeTexts(a.offer.eggtype);
  bui = add<group>({});
  bui->touchable = false;
  if (a.onAdopt) {
    if (a.offer.awaitsTrophy)
      showTrophy();
    else
      showPrice(a);
  }
  addBackButton(*bui, a.onBack)->id = "close";

  move(*bg, {.alpha = 0, .time = 400, .from = true});
  move(*fg, {.y = fg->y + fg->height() + 10, .time = 400, .from = true});
  move(*tg, {.alpha = 0, .time = 300, .delay = 100, .from = true});
  move(*bui, {.y = 60, .alpha = 0, .time = 200, .delay = 400, .from = true, .onComplete = [this, then = a.onOpen] {
                bui->touchable = true;
                then();
              }});
}

void eggPanel::fadeOut() {
  bui->touchable = false;
  move(*bui, {.y = 60, .alpha = 0, .time = 200});
  move(*tg, {.alpha = 0, .time = 200, .delay = 200});
  move(*fg, {.y = fg->y + 200, .alpha = 0, .time = 300, .delay = 200});
  move(*bg, {.alpha = 0, .time = 300, .delay = 200});
}

double eggPanel::writeRow(const std::string& text, double x, double y, double size) {
  const auto row =
      addShadowed(*tg, {.text = text, .size = size, .shadow = purple, .anchor = {0, .5}, .at = {.x = x, .y = y}});
  return row->boundsInParent().right;
}

void eggPanel::writeTexts(const std::string& eggtype) {
  const eggBody& type = eggshell::typeNamed(eggtype);
  addShadowed(*tg, {.text = L(eggtype + "EggType"),
                    .size = 60,
                    .mostWide = AS::w50 - margin,
                    .offset = 4,
                    .shadow = purple,
                    .anchor = {0, .5},
                    .at = {.x = margin, .y = 60}});
  const auto about = tg->add<label>({.text = L(eggtype + "EggDesc"),
                                     .font = face::AndesExtraBold,
                                     .size = 28,
                                     .width = AS::w50 - 20,
                                     .align = alignment::left,
                                     .ink = purple,
                                     .at = {.x = margin, .y = 108}});
  about->anchorX = about->anchorY = 0;
  about->fitHeight(250);

  const auto addMark = [this](int frame, double x, double y) {
    return tg->add<sprite>({.file = panelArt + "eggies.png", .frame = frame, .at = {.x = x, .y = y}});
  };
  const std::string first = L("hatchTime"), second = L("difficulty");
  const double size = sizeOfRows({first, second});
  double y = AS::h55 + 40, x = writeRow(first, margin, y, size) + 30;
  addMark(clockFrame, x, y);
  writeRow(getHatchTime(type.hatchtime), x + 30, y, size);

  y = AS::h65 + 35, x = writeRow(second, margin, y, size) + 36;
  for (const mark m : difficultyMarks(type.difficulty))
    x += addMark(firstMarkFrame + static_cast<int>(m), x, y)->width() + 2;
}

void eggPanel::showPrice(const Args& a) {
  const int cost = a.offer.cost;
  const auto plate = bui->add<image>({.file = panelArt + "eggprice.png"});
  plate->x = AS::w50 - 12 + plate->width() / 2;
  plate->y = AS::h85 - plate->height() / 2;
  const bool affordable = canAfford(cost);
  bui->add<label>({.text = cost == 0 ? L("iapEggIsFree") : N(cost),
                   .font = face::AndesExtraBold,
                   .size = 46,
                   .ink = affordable ? inks::white : color{1, .36f, .44f},
                   .at = {.x = plate->x + plate->width() * .1, .y = plate->y - 8}})
      ->shrinkTo(plate->width() * .64);

  if (affordable) {
    const auto buy = bui->add<button>(
        {.defaultFile = "art/menus/btn_coin.png", .onRelease = a.onAdopt, .at = {.x = AS::w75, .id = "adopt"}});
    buy->y = AS::height - B.edgeBuffer - buy->height() / 2;
    return;
  }
  showLack(L("ITEMINFO_NOT_ENOUGH"));
}

void eggPanel::showTrophy() {
  bui->add<image>({.file = "art/menus/achievements/icon_trophy_512.png",
                   .width = 150,
                   .height = 150,
                   .at = {.x = AS::w50 + 70, .y = AS::h85 - 70, .id = "trophy"}});
  showLack(L("adoptionTrophyPrize"));
}

/// On the cushion, where the adopt button would be.
void eggPanel::showLack(const std::string& what) {
  constexpr double x = AS::w55, wide = 820;
  const auto note = bui->add<formattedText>({.text = "{*" + what + "*}",
                                             .font = face::AndesExtraBold,
                                             .fontSize = 30,
                                             .fontColor = inks::warning,
                                             .strokeColor = inks::white,
                                             .at = {.x = x, .y = AS::height - 52}});
  note->fitInto(wide, 0);
}
