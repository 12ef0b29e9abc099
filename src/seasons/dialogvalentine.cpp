#include "seasons/dialogvalentine.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "data/modelegg.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "stage/image.h"

dialogValentine::dialogValentine(const Args& a)
    : dialogBase({.title = a.title.empty() ? fill(L("VALENTINE_GIFT_TITLE"), {a.egg->name}) : a.title,
                  .bodyshadow = a.bodyshadow,
                  .bodyfontsize = 30}) {
  createBackground("art/menus/popup_valentine.png", 1);
  createTitleText(title);
  createButtons({"ok"}, 200, -10);
  bui->x = AS::w50;
  double from = top + 85;
  from = addParagraph(L("VALENTINE_GIFT_BODY_01"), alignment::left, from).bottom;
  from = addParagraph(L("VALENTINE_GIFT_BODY_02"), alignment::left, from).bottom;
  from = addParagraph(L("VALENTINE_GIFT_BODY_03"), alignment::right, from).bottom;
  const std::string coins = fill(L("VALENTINE_GIFT_BODY_04"), {N(B.VALENTINE_GIFT_COINS)});
  const double to = addParagraph(coins, alignment::centre, bui->boundsInParent().top - 5, 1).top;
  const auto bag =
      gui->add<image>({.file = "art/iap/iconcoins.png", .fine = true, .at = {.x = AS::w50, .y = (from + to) / 2}});
  bag->setScale((to - from) / bag->height());
}

box dialogValentine::addParagraph(const std::string& text, alignment side, double y, double anchorY) {
  const auto write = [&](color ink, double offset) {
    const auto line = gui->add<label>({.text = text,
                                       .font = face::Andes,
                                       .size = args.bodyfontsize,
                                       .width = .8 * dw,
                                       .align = side,
                                       .ink = ink,
                                       .at = {.x = AS::w50 + offset, .y = y + offset}});
    line->anchorY = anchorY;
    return line->boundsInParent();
  };
  if (args.bodyshadow) write({.145f, .145f, .145f}, 2);
  return write(args.bodyshadow ? inks::white : inks::text, 0);
}
