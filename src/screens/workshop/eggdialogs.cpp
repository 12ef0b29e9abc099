#include "screens/workshop/eggdialogs.h"
#include "egg/adoptionactor.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "screens/pagekit.h"
#include "stage/shape.h"

dialogEggSelect::dialogEggSelect(const Args& a) : dialogBase({.title = a.title, .gy = -AS::height}) {
  bg->visible = false;
  makeTitleText(a.title, AS::w5, AS::h65 + 20, AS::w45);
  makeTitleText(a.subtitle, AS::w5, AS::h65 + 80, AS::w45, 32);
  if (a.meter) meter = a.meter({.parent = gui, .x = AS::w90, .y = AS::h85, .scale = .75});
  move(*gui, {.y = -AS::h65, .time = 200});
}

void dialogEggSelect::update() {
  dialogBase::update();
  if (meter) meter->update();
}

void dialogEggSelect::hide() {
  move(*gui, {.y = -AS::height, .time = 300, .onComplete = [this] { close(); }});
}

dialogAdoptView::dialogAdoptView(const Args& a)
    : dialogBase({.title = L("adoptEggTypeTitle"), .callback = a.callback}) {
  createBackground("art/menus/adoption/bgdialog.png", 5. / 3);
  dbg->onTouch([](touch&) { return true; });
  const auto beside = ui->add<touchArea>({.width = 8000, .height = 8000, .at = {.index = 2}});
  beside->onTouch([this](touch& t) {
    if (t.phase == touch::ended) close("cancel");
    return true;
  });
  createTitleText(title);
  egg =
      make<adoptionactor>({.eggtype = a.eggtype, .at = {.parent = gui, .x = right - 190, .y = top + 460, .scale = .7}});

  const double x = left + 70;
  constexpr color ink{.169f, .169f, .38f};
  makeBodyTextBold(L(a.eggtype + "EggType"), x, top + 105)->ink = ink;
  const auto about = makeBodyText(L(a.eggtype + "EggDesc"), x, top + 150, .55 * dw, 0, 26);
  about->ink = ink;
  about->fitHeight(140);

  const double y = top + .58 * dh;
  gui->add<image>({.file = "art/menus/icontag.png", .at = {.x = x + 24, .y = y}});
  addShadowed(*gui, {.text = L("Cost:") + N(a.cost),
                     .size = 36,
                     .ink = {.95f, .66f, .13f},
                     .shadow = {.541f, .353f, .078f},
                     .anchor = {0, .5},
                     .at = {.x = x + 64, .y = y}});
  createButtons({"cancel", {"buy", "art/menus/btn_ok.png"}});
  bui->x -= 130;
}

void dialogAdoptView::update() {
  dialogBase::update();
  egg->update();
}
