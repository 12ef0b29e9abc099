#include "ui/control.h"
#include "app/tuning.h"
#include "stage/clock.h"
#include "stage/shape.h"
#include "ui/sounds.h"
#include "ui/transitions.h"

control::control(const place& at, controlHandlers h) : group({.at = at}), face(add<group>({})), handlers(std::move(h)) {
  onTouch([this](touch& t) { return feel(t); });
}

void control::setArea(double width, double height) {
  if (area) area->destroy();
  area = add<touchArea>({.width = width, .height = height, .at = {.index = 1}});
}

void control::setEnabled(bool enabled) {
  if (on == enabled) return;
  on = enabled;
  if (!on) letGo();
  showEnabled();
}

void control::hold(bool held) {
  waiting = held;
  if (held) letGo();
}

void control::letGo() {
  if (state == states::idle) return;
  state = states::idle;
  look(false);
}

/// Only the colour goes: how transparent it is, is its owner's affair.
void control::showEnabled() { face->grey = on ? 0 : .8; }

bool control::feel(touch& t) {
  if (!on || waiting || locked || t.again) return true;
  if (t.phase == touch::began && state == states::idle) {
    press(t);
  } else if (state != states::idle && t.id == finger) {
    if (t.phase == touch::moved)
      follow(t);
    else
      lift(t);
  }
  handlers.onEvent(t);
  return true;
}

/// What sticks out of the area, as a badge does, counts where it stands at rest.
bool control::inside(const touch& t) const {
  const point p = toLocal(t.at());
  const auto under = [p](auto& n) { return n->visible && n->touchable && n->boundsInParent().contains(p); };
  return area->bounds().contains(p) || std::ranges::any_of(face->children(), under);
}

void control::press(touch& t) {
  finger = t.id;
  setFocus(self(), finger);
  state = states::over;
  look(true);
  playSound("uibeep");
  handlers.onPress(t);
}

void control::follow(const touch& t) {
  wanted = inside(t);
  if (steady || wanted == (state == states::over)) return;
  state = wanted ? states::over : states::off;
  look(wanted);
  if (steadyTime <= 0) return;
  steady = true;
  after(steadyTime, [this] {
    steady = false;
    if (state == states::idle || wanted == (state == states::over)) return;
    state = wanted ? states::over : states::off;
    look(wanted);
  });
}

/// A finger that is lifted elsewhere has changed its mind.
void control::lift(touch& t) {
  setFocus({}, finger);
  state = states::idle;
  if (t.phase == touch::ended && !inside(t)) t.phase = touch::cancelled;
  if (t.phase == touch::cancelled) {
    look(false);
    handlers.onCancel(t);
    return;
  }
  moving.cancel();
  moving = transitions::buttonRelease(*face);
  showPressed(false);
  if (lockTime > 0) {
    fingers::countOnce(t, lockTime);
    locked = true;
    after(lockTime, [this] { locked = false; });
  }
  released(t);
}

void control::look(bool pressed) {
  moving.cancel();
  moving = pressed ? transitions::buttonPress(*face) : transitions::buttonCancel(*face);
  showPressed(pressed);
}

void control::trigger() {
  after(1, [this] {
    const point middle = toContent(area->bounds().centre());
    touch t{touch::began, -1, middle.x, middle.y, middle.x, middle.y, clock::now(), this};
    if (!feel(t) || state == states::idle || destroyed()) return;
    face->setScale(B.BUTTON_TRANSITION_PRESSED_SCALE);  // from where it springs back
    t.phase = touch::ended;
    feel(t);
  });
}
