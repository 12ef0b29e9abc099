#include "app/eggload.h"
#include "app/fonts.h"
#include "framework/followwindow.h"
#include "stage/screen.h"
#include "stage/shape.h"
#include "stage/stage.h"

namespace {
constexpr double ain = .08, aout = .15;
}

eggload::eggload(const Args& a) : qvSpriteBase(a.at), fontsize(a.fontsize), spinrate(a.spinrate) {
  const place middle{.parent = ui, .y = a.eggy, .scale = a.eggscale};
  eggbg = make<image>({.file = "art/menus/loadingegg2.png", .fine = true, .at = middle});
  egg = make<image>({.file = "art/menus/loadingegg1.png", .fine = true, .at = middle});
  text = make<label>({.text = a.text,
                      .font = face::BangoPro,
                      .size = fontsize,
                      .ink = {},
                      .at = {.parent = ui, .x = screen::width / 2, .y = .8 * screen::height + 10}});
  ui->alpha = 0;
  ui->visible = false;
  followWindow(*this, [this, eggx = a.eggx](const box& window) {
    cover();
    eggbg->x = egg->x = eggx - window.left;
  });
}

void eggload::cover() {
  if (veil) veil->destroy();
  const box all = screen::whole();
  const point c = all.centre();
  veil = makeRectangle({.width = all.width(),
                        .height = all.height(),
                        .look = {.fill = color{0, 0, 0, .6f}},
                        .at = {.parent = ui, .x = c.x, .y = c.y, .index = 1}});
  veil->onTouch([](touch&) { return true; });
}

void eggload::setText(const std::string& t) {
  text->write(t);
  text->setSize(fontsize);
  text->shrinkTo(440);  // beside the eggs
}

void eggload::fadein(std::function<void()> then) {
  ui->visible = ui->hitTestable = true;
  fingers::interrupt();
  infn = std::move(then);
  faderate = ain;
}

void eggload::fadeout(std::function<void()> then) {
  outfn = std::move(then);
  faderate = -aout;
}

void eggload::update() {
  if (faderate != 0) {
    const double a = ui->alpha + faderate;
    ui->alpha = std::clamp(a, 0., 1.);
    if (a < 0 || a > 1) {
      faderate = 0;
      if (a < 0) ui->visible = ui->hitTestable = false;
      if (auto then = std::exchange(a < 0 ? outfn : infn, nullptr)) then();
    }
  }
  if (ui->alpha > 0) {
    egg->rotation += spinrate;
    eggbg->rotation -= spinrate;
  }
}
