#include "framework/touchbutton.h"
#include <stdexcept>
#include "stage/clock.h"
#include "stage/image.h"

qvButtonBase::qvButtonBase(const buttonArgs& a)
    : qvSpriteBase(a.at), endclick(a.endclick), repeatable(a.repeatable), rdelay(a.rdelay), rtick(a.rtick) {
  if (!a.enabled) disable();
  ui->onTouch(lasting(), [this](touch& t) { return onClick(t); });
  if (a.clickFunc) hear<::click>(ui->events(), a.clickFunc);
}

void qvButtonBase::click(touch t) {
  if (enabled()) onClick(t);
}

void qvButtonBase::setLoc(std::optional<double> toX, std::optional<double> toY) {
  x = toX.value_or(x);
  y = toY.value_or(y);
  qvSpriteBase::update();
}

bool qvButtonBase::onClick(touch& t) {
  if (!enabled()) {
    if (repeated > 0) ui->postHere(clickend{self<qvSpriteBase>(), repeated});
    letGo();
    return true;
  }
  if (repeatable) return whileHeld(t);
  if (endclick) {
    const beginning from{t.id, {t.xStart, t.yStart}};
    if (t.phase == touch::began) pressed = from;
    if (t.phase != touch::ended || pressed != from) return false;
  } else if (t.phase != touch::began) {
    return false;
  }
  pressed.reset();
  fire(t);
  return true;
}

void qvButtonBase::fire(const touch& t) {
  const auto me = self<qvSpriteBase>();
  ui->postHere(::click{me, t.x, t.y});
  ui->postHere(clickend{me, 0});
}

bool qvButtonBase::whileHeld(const touch& t) {
  if (t.phase == touch::began) {
    hold(t);
  } else if (held && t.phase != touch::moved) {
    const int times = repeated;
    letGo();
    ui->postHere(clickend{self<qvSpriteBase>(), times});
  }
  return true;
}

void qvButtonBase::hold(const touch& t) {
  letGo();
  held = t;
  setFocus(ui, t.id);
  due = clock::now() + rdelay;
  next = after(rdelay, [this] { repeat(); });
  ui->postHere(::click{self<qvSpriteBase>(), t.x, t.y});
}

void qvButtonBase::repeat() {
  if (!held) return;
  due += rtick;
  next = after(due - clock::now(), [this] { repeat(); });
  ui->postHere(::click{self<qvSpriteBase>(), held->x, held->y, ++repeated});
}

void qvButtonBase::letGo() {
  next.cancel();
  if (held && focusOf(held->id) == ui) setFocus({}, held->id);
  held.reset();
  repeated = 0;
}

qvImageButton::qvImageButton(const buttonArgs& a)
    : qvButtonBase(a), icon(make<image>({.file = a.img, .at = {.parent = ui, .xScale = a.flipped ? -1. : 1.}})) {}

namespace {
std::shared_ptr<image> needed(const std::string& file, const std::shared_ptr<group>& in, const char* which) {
  if (file.empty()) throw std::invalid_argument(std::string("No ") + which + " image passed to qvTwoImageButton!");
  return make<image>({.file = file, .at = {.parent = in}});
}
}  // namespace

qvTwoImageButton::qvTwoImageButton(const Args& a)
    : qvButtonBase({.at = a.at, .clickFunc = a.clickFunc}),
      ioff(needed(a.imgoff, ui, "off")),
      ion(needed(a.imgon, ui, "on")),
      canTouchDeselect(a.touchDeselect) {
  ion->visible = false;
  set(a.selected, true);
}

void qvTwoImageButton::set(bool toOn, bool quietly) {
  if (on == toOn) return;
  on = toOn;
  ion->visible = on;
  ioff->visible = !on;
  if (!quietly) ui->postHere(::click{.target = self<qvSpriteBase>(), .selected = on});
}

bool qvTwoImageButton::onClick(touch& t) {
  if (t.phase != touch::began) return false;
  if (!on || canTouchDeselect) toggle();
  return true;
}

qvTwoStateButton::qvTwoStateButton(const Args& a)
    : qvButtonBase({.at = a.at, .clickFunc = a.clickFunc}), body(a.sprite), updelay(a.updelay) {
  if (!body) throw std::invalid_argument("No sprite passed to qvTwoStateButton!");
  ui->insert(body);
  body->play("up");
}

bool qvTwoStateButton::onClick(touch& t) {
  if (t.phase != touch::began) return false;
  body->play("down");
  back.cancel();
  back = after(updelay, [this] { body->play("up"); });
  ui->postHere(::click{self<qvSpriteBase>(), t.x, t.y});
  return true;
}
