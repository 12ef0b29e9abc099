#include "places/yard/releaseprompts.h"
#include "data/critterdata.h"
#include "data/modelhouse.h"
#include "egg/critter.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "stage/image.h"
#include "stage/label.h"

dialogCritterRelease::dialogCritterRelease(const Args& a) : dialogBase({.callback = a.callback}) {
  bg->destroy();
  createBackground("art/menus/bgmsg.png", 1);
  dbg->xScale = AS::w90 / dbg->width();
  dbg->yScale = .9 * dbg->xScale;
  dbg->y = dbg->height() * dbg->yScale / 2;
  followWindow(*this, [this](const box& window) { gui->y = window.top - y; });
  calcBGDimensions();
  body = makeBodyText(L("releaseCritterBody"), left + 50, dbg->y, .6 * dw, 0, 34);
  body->anchorY = .5;
  while (body->height() > dh - 40) body->setSize(body->size() - 1);
  const auto picture = a.critter.getImage(gui);
  picture->setScale(.6 * dh / picture->height());
  picture->x = left + .8 * dw;
  picture->y = dbg->y;
  picture->id = "newcritter";
  picture->onTouch([this](touch& t) {
    if (t.phase == touch::began) args.callback({"newcritter", *this});
    return true;
  });
}

dialogCritterReleasing::dialogCritterReleasing(const Args& a) : dialogBase({.callback = a.callback}) {
  createBackground("art/menus/bgdialog.png", 1.052631579);
  dbg->yScale = AS::height / dbg->height();
  calcBGDimensions();
  gui->add<image>({.file = "art/menus/backyard/bgrelease.png", .at = {.x = dbg->x, .y = dbg->y + 30}});
  const Critter& c = a.critter;
  const std::string name = c.data && !c.data->name.empty() ? c.data->name : L("critTitle_" + c.def.id);
  body = makeBodyText(L("releaseFinalA") + " " + name + " " + L("releaseFinalB"), dbg->x, top + 122, 0, 0, 40);
  body->anchorX = .5;
  body->shrinkTo(.8 * dw);
  const auto picture = c.getImage(gui);
  picture->x = dbg->x + c.def.dx;
  picture->y += top + .73 * dh + c.def.dy;
  createButtons({{"no", "art/menus/btn_cancel.png"}, {"yes", "art/menus/btn_ok.png"}}, .7 * dw, 4);
}
