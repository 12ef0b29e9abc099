#include "ui/dialog.h"
#include "app/app.h"
#include "app/fonts.h"
#include "app/tuning.h"
#include "framework/appconsts.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/log.h"
#include "stage/image.h"
#include "stage/label.h"
#include "ui/addondialog.h"
#include "ui/banner.h"
#include "ui/button.h"
#include "ui/scrim.h"

namespace {

int nextId = 0;

const std::map<std::string, dialogButton>& BIMG() {
  static const std::map<std::string, dialogButton> all = [] {
    std::map<std::string, dialogButton> out;
    const auto add = [&out](const std::string& key, const std::string& img, double scale = 1) {
      out.emplace(key, dialogButton(key, CONST::RES() + img + ".png", scale));
    };
    add("buy", "menus/bok");
    add("ok", "menus/btn_ok");
    add("cancel", "menus/btn_cancel");
    add("yes", "menus/bok");
    add("no", "menus/bcancel", .8);
    add("play", "menus/nextarrow");
    add("next", "menus/nextarrow", .7);
    add("prev", "menus/btn_back");
    add("playagain", "menus/bplayagain");
    add("exitminigame", "menus/btn_exit");
    add("house", "menus/btn_back_home", .8);
    return out;
  }();
  return all;
}

double toFour(double x) { return std::round(x / 4) * 4; }

std::map<std::string, dialogMaker>& makers() {
  static std::map<std::string, dialogMaker> all;
  return all;
}

}  // namespace

dialogEntry::dialogEntry(const std::string& name, dialogMaker make) { makers()[name] = std::move(make); }

std::shared_ptr<dialogBase> makeDialogNamed(const std::string& name, const std::any& args) {
  const auto it = makers().find(name);
  if (it == makers().end()) throw std::invalid_argument("There is no dialog " + name + ".");
  return it->second(args);
}

dialogButton::dialogButton(const std::string& k) : key(k) {
  const auto it = BIMG().find(k);
  if (it == BIMG().end()) throw std::invalid_argument("There is no dialog button " + k + ".");
  img = it->second.img, scale = it->second.scale;
}

dialogBase::dialogBase(const dialogArgs& a)
    : qvSpriteBase(a.at),
      id(nextId++),
      title(a.title),
      dw(AS::w90),
      dh(AS::h80),
      left(AS::w5),
      right(AS::w95),
      top(AS::h10),
      bottom(AS::h90),
      args(a) {
  bg = makeScrim(B.stopBGAlpha, {.parent = ui, .x = AS::w50, .y = AS::h50});
  gui = make<group>({.at = {.parent = ui, .x = a.gx, .y = a.gy}});
}

void dialogBase::made() {
  qvSpriteBase::made();
  if (APP) APP->addUpdater(self<dialogBase>());
}

void dialogBase::update() { qvSpriteBase::update(); }

void dialogBase::onDestroy() {
  if (APP) APP->removeUpdater(self<dialogBase>());
  qvSpriteBase::onDestroy();
}

void dialogBase::createBackground(const std::string& file, double scale) {
  dbg = make<image>({.file = file, .at = {.parent = gui, .x = AS::w50, .y = AS::h50, .scale = scale}});
  followWindow(*this, [this](const box& window) { y = ui->y = window.top / 2; });
  calcBGDimensions();
}

void dialogBase::calcBGDimensions() {
  const box b = dbg->boundsInParent();
  dw = b.width(), dh = b.height();
  left = b.left, right = b.right, top = b.top, bottom = b.bottom;
}

void dialogBase::createTitleText(const std::string& text, color ink) {
  if (banner) banner->destroy();
  banner.reset();
  if (text.empty()) return;
  banner = make<Banner>({.text = text,
                         .fontsize = 45,
                         .fontcolor = ink,
                         .shadowcolor = ink,
                         .noshadow = true,
                         .maxtextwidth = .9 * dw,
                         .at = {.parent = gui}});
  banner->y += top + 12;
}

void dialogBase::createBodyText(const std::string& text, bool shadow, double size) {
  if (const auto old = std::exchange(body, nullptr)) old->destroy();
  if (const auto old = std::exchange(body2, nullptr)) old->destroy();
  if (text.empty()) return;
  const double x = left + 100, y = 145, width = .8 * dw;
  if (shadow) {  // on pale paper white letters need an edge all around
    body2 = make<group>({.at = {.parent = gui, .x = x + 2, .y = y + 2}});
    for (const point by : {point{0, 0}, {-4, -4}, {0, -4}, {-4, 0}}) {
      const auto copy = makeBodyText(text, by.x, by.y, width, 0, size);
      copy->ink = inks::text;
      copy->setFont(face::AndesExtraBold);
      body2->insert(copy);
    }
  }
  body = makeBodyText(text, x, y, width, 0, size);
  if (!shadow) return;
  body->ink = inks::white;
  body->setFont(face::AndesExtraBold);
}

void dialogBase::createLinkText(const std::string& text, const std::string& target, double size) {
  const double y = body ? body->boundsInParent().bottom + 40 : 165;
  const auto link = makeBodyText(text, 0, y, 0, 0, size);
  link->anchorX = .5;
  link->x = AS::w50;
  link->ink = color{.125f, .125f, .627f};
  link->onTouch([target](touch& t) {
    if (t.phase != touch::ended || !APP) return true;
    APP->dialogs->closeDialog();
    APP->loadView(target);
    return true;
  });
}

void dialogBase::moveTitle(double dx, double dy) {
  if (!banner) return;
  banner->x += dx;
  banner->y += dy;
}

void dialogBase::moveBody(double dx, double dy) {
  for (const std::shared_ptr<node>& b : {std::shared_ptr<node>(body), std::shared_ptr<node>(body2)}) {
    if (!b) continue;
    b->x += dx;
    b->y += dy;
  }
}

dialogBase::titleText dialogBase::makeTitleText(const std::string& text, double x, double y, double maxWidth,
                                                double size, color ink, color shadowInk) {
  const auto write = [&](color c, double offset) {
    auto l = make<label>({.text = text,
                          .font = face::BangoPro,
                          .size = size,
                          .ink = c,
                          .at = {.parent = gui, .x = x + offset, .y = y + offset}});
    l->anchorX = l->anchorY = 0;
    l->shrinkTo(maxWidth > 0 ? maxWidth : .9 * dw);
    return l;
  };
  const auto shadow = write(shadowInk, 4);
  return {shadow, write(ink, 0)};
}

std::shared_ptr<label> dialogBase::makeBodyText(const std::string& text, double x, double y, double width,
                                                double height, double size) {
  auto l = make<label>({.text = text,
                        .font = face::Andes,
                        .size = size,
                        .width = toFour(width),
                        .height = toFour(height),
                        .align = alignment::left,
                        .ink = inks::text,
                        .at = {.parent = gui, .x = x, .y = y}});
  l->anchorX = l->anchorY = 0;
  return l;
}

std::shared_ptr<label> dialogBase::makeBodyTextBold(const std::string& text, double x, double y, double size) {
  auto l = makeBodyText(text, x, y, 0, 0, size);
  l->setFont(face::AndesExtraBold);
  return l;
}

void dialogBase::clearOldButtons() {
  for (auto& b : buttons) b.button->destroy();
  buttons.clear();
}

void dialogBase::createButtons(const std::vector<dialogButton>& row, double spacing, double yOffset) {
  clearOldButtons();
  if (!bui) bui = make<group>({.at = {.parent = gui}});
  const double pitch = spacing - (row.size() == 3 ? 20 : row.size() > 3 ? 50 : 0);
  for (auto& b : row) {
    const double x = static_cast<double>(buttons.size()) * pitch;
    buttons.push_back({b.key, make<button>({.defaultFile = b.img,
                                            .onRelease = [this, key = b.key] { click(key); },
                                            .at = {.parent = bui, .x = x, .scale = b.scale, .id = b.key}})});
  }
  if (buttons.empty()) return;
  bui->y = bottom - 65 - bui->height() / 2 - yOffset;
  bui->x = row.size() == 1 ? right - 140 : AS::w50 - pitch * static_cast<double>(row.size() - 1) / 2;
}

void dialogBase::enableButtons(bool on) {
  for (auto& b : buttons) b.button->hold(!on);
}

void dialogBase::click(const std::string& key) {
  if (args.callback({key, *this}) && !destroyed()) APP->dialogs->closeDialog(id);
}

void dialogBase::close(const std::string& key) {
  if (destroyed()) return;
  if (!key.empty() && !args.callback({key, *this})) return;
  APP->dialogs->closeDialog(id);
}

bool dialogBase::answerBackKey() {
  const auto press = [](const rowButton& b, const char* note) {
    Log::debug(note);
    b.button->trigger();
    return true;
  };
  if (buttons.empty()) return false;
  if (buttons.size() == 1) return press(buttons.front(), "pressing default button in dialog");
  for (auto& b : buttons) {
    if (b.key == "cancel" || b.key == "no") return press(b, "pressing cancel button in multi-button dialog");
    if (b.key == "exitminigame") return press(b, "pressing exitminigame button in minigame dialog");
  }
  return true;
}

dialogPlain::dialogPlain(const dialogArgs& a) : dialogBase(a) {
  createBackground(a.background, 1.052631579);
  createTitleText(a.title);
  createButtons(a.buttons);
  const double limit = (buttons.empty() ? bottom - 60 : bui->boundsInParent().top) - (a.linktext.empty() ? 10 : 100);
  double size = a.bodyfontsize;
  do createBodyText(a.text, a.bodyshadow, size--);
  while (body && body->boundsInParent().bottom > limit && size > 12);
  if (!a.linktext.empty()) createLinkText(a.linktext, a.linktarget, a.bodyfontsize);
}

dialogSmallBase::dialogSmallBase(const Args& a)
    : dialogBase({.title = a.title, .text = a.text, .callback = a.callback}) {
  createBackground("art/menus/bgmsg.png", 1);
  dbg->setScale(AS::w90 / dbg->width());
  dbg->y = dbg->boundsInParent().height() / 2 - 10;
  calcBGDimensions();
  createTitleText(a.title);
  createButtons({"yes"});
  bui->x = right - 50 - bui->width() / 2;
  bui->y = dbg->y;
  double size = 30;
  do createBodyText(a.text, size--);
  while (body && body->boundsInParent().bottom > bottom - 36 && size > 12);
  gui->y = a.ypos.value_or(20);
  bg->visible = !a.nobg;
  bui->visible = !a.nobutton;
}

void dialogSmallBase::createBodyText(const std::string& text, double size) {
  if (body) body->destroy();
  body.reset();
  if (!text.empty()) body = makeBodyText(text, left + 55, top + 84, bui->boundsInParent().left - left - 75, 0, size);
}
