#include "items/storeitminfo.h"
#include "app/fonts.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "framework/touchbutton.h"
#include "items/invitem.h"
#include "items/itemlook.h"
#include "stage/image.h"
#include "stage/label.h"
#include "ui/scrim.h"

storeitminfo::storeitminfo(const Args& a) : qvSpriteBase(a.at) {
  makeScrim(1, {.parent = ui, .x = AS::w50, .y = AS::h50});
  const box paper =
      ui->add<image>(
            {.file = "art/menus/storeitmdetail.png", .fine = true, .at = {.x = AS::w50, .y = AS::h50, .scale = 2.6}})
          ->boundsInParent();
  const auto copy = a.invitm->clone({paper.left + 80, paper.top + 70});
  ui->insert(copy->ui);
  fitInto(*copy->ui, 100, 100);

  const auto press = [&](const std::string& name, double fromLeft, std::function<void(const click&)> f) {
    make<qvImageButton>({.img = "art/menus/" + name + ".png",
                         .at = {.parent = ui, .x = paper.left + fromLeft, .y = paper.top + 345, .id = name},
                         .clickFunc = std::move(f)});
  };
  press("bcancel", 70, [this](const click&) { close(); });
  press("bbuy", 360, [this, data = a.data, buy = a.callback](const click&) {
    close();
    if (buy) buy(data);
  });

  const auto write = [this](label::Args text, double anchorX) {
    const auto l = ui->add<label>(std::move(text));
    l->anchorX = anchorX, l->anchorY = 0;
    return l;
  };
  constexpr double edge = AS::w85 - 40;
  write({.text = a.data.name, .font = face::AndesExtraBold, .size = 50, .at = {.x = edge, .y = 120}}, 1)
      ->shrinkTo(AS::w55);
  write({.text = a.data.desc,
         .font = face::Andes,
         .size = 40,
         .width = AS::w60,
         .align = alignment::left,
         .at = {.x = 180, .y = 220}},
        0);
  write({.text = "cost: " + N(a.data.cost), .font = face::Andes, .size = 40, .at = {.x = edge, .y = 400}}, 1);
}
