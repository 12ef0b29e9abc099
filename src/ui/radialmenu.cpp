/*
 * Builds the arc menu and takes it through closed, opening, opened and closing. The constructor
 * puts down the scrim and turns each child of the definition into an item at the origin with
 * opacity 0; open() moves the items to their slots and close() brings them back. Both go through
 * run(), which drops movements and timers still pending and sets the next resting state on a
 * timer. Item actions and the closing touch on the scrim need the opened state, so a menu in
 * motion ignores them.
 */
#include "ui/radialmenu.h"
#include "app/app.h"
#include "app/tuning.h"
#include "ui/button.h"
#include "ui/inks.h"
#include "ui/scrim.h"
#include "ui/sounds.h"
#include "ui/switch.h"

namespace {
// Null when the object is no control; setEnabled() then does nothing and isEnabled() answers
// false.
control* controlOf(const radialItem& i) { return dynamic_cast<control*>(i.object.get()); }
switch_* switchOf(const radialItem& i) { return dynamic_cast<switch_*>(i.object.get()); }
}  // namespace

void radialItem::setEnabled(bool on) const {
  if (auto* c = controlOf(*this)) c->setEnabled(on);
}
bool radialItem::isEnabled() const {
  const auto* c = controlOf(*this);
  return c && c->isEnabled();
}
bool radialItem::isOn() const {
  const auto* s = switchOf(*this);
  return s && s->isOn();
}
void radialItem::setState(bool on) const {
  if (auto* s = switchOf(*this)) s->setState(on);
}

radialmenu::radialmenu(const Args& a) : group({.at = a.at}), menu(a.menu), locked(a.locked) {
  const color dark = menu.scrimColor.value_or(color{0, 0, 0, 0});
  scrim = makeVeil({.alpha = 0, .loose = true}, {dark.r, dark.g, dark.b});
  // fadeOthers() looks opacities up by node id, so this must match the key in targetalpha;
  // otherwise the scrim would fade in to 1.
  scrim->id = "scrim";
  scrim->hitTestable = true;
  targetalpha["scrim"] = dark.a;
  insert(scrim);
  scrim->onTouch([this](touch& t) { return scrimTouched(t); });
  for (auto& c : menu.children) addChild(c);
}

bool radialmenu::scrimTouched(const touch& t) {
  // The touch must both begin and end while the menu is open, so the release of the touch that
  // opened it can't close it.
  if (now == opened && t.phase == touch::began) armed = true;
  if (now == opened && t.phase == touch::ended && std::exchange(armed, false)) {
    fingers::countOnce(t, B.BUTTON_DELAY_TIME);
    close();
  }
  return scrim->shown();
}

void radialmenu::addChild(const radialChild& c) {
  auto i =
      std::make_unique<radialItem>(radialItem{.id = c.id, .group = this, .onOpen = c.onOpen, .onClose = c.onClose});
  const auto shared = groupIndexes.find(c.groupid);
  // Children with the group ids a, none and a get the slots 0, 1 and 0, and the count ends at 2.
  i->index = !c.groupid.empty() && shared != groupIndexes.end() ? shared->second : slots++;
  if (!c.groupid.empty()) groupIndexes[c.groupid] = i->index;
  i->object = create(c, *i);
  i->object->id = c.id;
  if (!c.onInitialize(*i)) return i->object->destroy();
  i->object->alpha = 0;
  insert(i->object);
  all.push_back(std::move(i));
}

std::shared_ptr<node> radialmenu::create(const radialChild& c, radialItem& i) {
  // The callbacks keep a reference to the item. It stays good when addChild() stores the item,
  // since moving the unique_ptr leaves the address unchanged.
  const auto activate = [this, &i, act = c.onActivate] {
    if (now == opened) act(i);
  };
  const place loose{.loose = true};
  const color ink = c.fontColor.value_or(inks::white);
  switch (c.type) {
    case radialChild::types::label:
      return make<label>({.text = c.text, .font = c.font, .size = c.fontSize, .ink = ink, .at = loose});
    case radialChild::types::button:
      return make<button>({.sheet = c.imagesheet,
                           .defaultFrame = c.first,
                           .overFrame = c.second,
                           .label = c.text,
                           .font = c.font,
                           .fontSize = c.fontSize,
                           .labelColor = ink,
                           .onRelease = activate,
                           .at = loose});
    case radialChild::types::switch_: break;
  }
  return make<switch_>({.sheet = c.imagesheet,
                        .frameOn = c.second,
                        .frameOff = c.first,
                        .label = c.text,
                        .font = c.font,
                        .fontSize = c.fontSize,
                        .labelColor = ink,
                        .onRelease =
                            [this, &i, activate](touch& t) {
                              // Flips the switch back, so a release during a transition leaves its
                              // state alone and runs no action.
                              if (now != opened) return i.setState(!i.isOn());
                              fingers::countOnce(t, B.BUTTON_DELAY_TIME);
                              activate();
                            },
                        .at = loose});
}

point radialmenu::slot(int index) const {
  // The first slot lies at startAngle and the last at endAngle; a lone slot takes startAngle,
  // which avoids dividing by zero. With three slots from 0 to 90 degrees and radius 100, slot 1 is
  // at 45 degrees, about (70.7, -70.7).
  const double share = slots > 1 ? static_cast<double>(index) / (slots - 1) : 0;
  const double angle = (menu.startAngle + share * (menu.endAngle - menu.startAngle)) * DEG2RAD;
  return {std::sin(angle) * menu.radius, -std::cos(angle) * menu.radius};
}

radialItem* radialmenu::item(const std::string& id) {
  for (auto& i : all)
    if (i->id == id) return i.get();
  return nullptr;
}

radialItem* radialmenu::itemOf(const node& n) const {
  for (auto& i : all)
    if (i->object.get() == &n) return i.get();
  return nullptr;
}

void radialmenu::run(states meanwhile, states then, const std::string& sound) {
  now = meanwhile;
  playSound(sound);
  // Callers add their movements after run(), since it empties the list. When a closing menu is
  // reopened, the old timer must go too, or it would set closed in the middle of the opening.
  for (auto& m : moving) m.cancel();
  moving.clear();
  sorting.cancel();
  ending.cancel();
  ending = after(B.RADIALMENU_TRANSITION_SECONDS * 1000, [this, then] { now = then; });
}

void radialmenu::fadeOthers(bool in) {
  for (auto& c : children()) {
    if (itemOf(*c)) continue;
    const auto wanted = targetalpha.find(c->id);
    const double to = !in ? 0 : wanted == targetalpha.end() ? 1 : wanted->second;
    moving.push_back(move(*c, {.alpha = to, .time = B.RADIALMENU_TRANSITION_SECONDS * 1000}));
  }
}

void radialmenu::open() {
  if (now == opening || now == opened) return;
  run(opening, opened, "swoosh2");
  for (auto& i : all) {
    // Runs before the move, so a targetalpha that onOpen sets already counts for this opening.
    if (i->onOpen) i->onOpen(*i);
    const point to = slot(i->index);
    const double time = B.RADIALMENU_TRANSITION_SECONDS * 1000;
    moving.push_back(move(*i->object, {.x = to.x, .y = to.y, .alpha = i->targetalpha, .time = time}));
  }
  fadeOthers(true);
  // Where items overlap, as in a shared slot, the enabled ones end up in front. run() cancels this
  // if the menu closes first.
  sorting = after(1, [this] {
    for (auto& i : all) {
      if (i->isEnabled())
        i->object->toFront();
      else
        i->object->toBack();
    }
  });
}

void radialmenu::close() {
  if (now == closing || now == closed || locked) return;
  // In the tutorial, a menu without an enabled item stays open.
  const bool any = std::any_of(all.begin(), all.end(), [](auto& i) { return i->isEnabled(); });
  if (APP && APP->session.intutorial && !any) return;
  run(closing, closed, "swoosh3");
  for (auto& i : all) {
    if (i->onClose) i->onClose(*i);
    moving.push_back(move(*i->object, {.x = 0, .y = 0, .alpha = 0, .time = B.RADIALMENU_TRANSITION_SECONDS * 1000}));
  }
  fadeOthers(false);
}
