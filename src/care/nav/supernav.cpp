/*
 * Turns touches on the room into opening and closing the radial menu, and passes chosen buttons on
 * to `fn`. A touch goes through `feel` to `began`, which notes it as `resting` and `firstTap`; a
 * second tap opens the menu there and then, while a long rest is noticed in `update`. `openedTime`
 * is set by `show` and emptied by `hide`: it closes the menu after a while and lets button presses
 * count. The hatch meter's visibility is settled first, because the quick-hatch button depends on
 * it.
 */
#include "care/nav/supernav.h"
#include "app/app.h"
#include "app/tuning.h"
#include "app/tutorialguide.h"
#include "care/meters/meterhatch.h"
#include "care/nav/supernavmenus.h"
#include "data/events/care.h"
#include "data/events/items.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "framework/appsize.h"
#include "ui/button.h"

namespace {
constexpr point middle{AS::w50 - 5, AS::h55 - 10};
constexpr double stillWithin = 5;
}  // namespace

superNav::superNav(const Args& a)
    : qvSpriteBase(a.at),
      tutorialMode(inFirstPlay()),
      saveData("tkSuperNav", 15, {"wardrobe", "roomsmenu", "miscmenu"}),
      fn(a.fn),
      fixed(a.fixed),
      origin{AS::w50, AS::h45} {
  if (a.touchbg)
    a.touchbg->onTouch(lasting(), [this](touch& t) {
      if (enabled()) feel(t);
      return false;
    });
  radialmenu = ui->add<::radialmenu>({.menu = supernavMain(*this), .locked = fixed});
  if (!fixed) {
    hear<clearNav>([this] { clear(); });
    return;
  }
  radialmenu->scrim->visible = false;
  radialmenu->scrim->touchable = false;
}

void superNav::addHatchMeter(const std::shared_ptr<meterHatch>& meter) {
  hmeter = meter;
  if (!hmeter) return;
  radialmenu->insert(hmeter->ui);
  hmeter->show();
  hmeter->ui->alpha = 0;
}

void superNav::addInstaHatchButton(const std::shared_ptr<node>& button) {
  instahatch = button;
  if (!instahatch) return;
  radialmenu->insert(instahatch);
  instahatch->alpha = 0;
}

void superNav::setOrigin(std::optional<point> at) {
  origin = at.value_or(middle);
  if (!hmeter || !instahatch) return;
  // Meter and quick-hatch button share the room side by side: a button 80 wide moves the meter to
  // -40, and the hatch button gets x 46 and y -156.
  const double beside = instahatch->width(), shift = beside / 2;
  hmeter->x = -shift;
  hmeter->hatchEggAnimation->x = 6 + shift;
  hmeter->hatchEggAnimation->y = -84 - .9 * beside;
  instahatch->x = hmeter->bg->width() / 2;
  // A timer left from an earlier origin would bring the meter back even though the new origin
  // hides it.
  comingBack.cancel();
  if (origin.x > middle.x)
    showHatching(false);
  else
    comingBack = after(B.navShowTime, [this] { showHatching(true); });
}

void superNav::showHatching(bool shown) {
  if (!hmeter) return;
  if (shown && !tutorialMode && !APP->session.visiting)
    hmeter->show();
  else
    hmeter->hide();
  if (instahatch) instahatch->visible = offersQuickHatch();
}

// Needs `hmeter`; both callers check for it first.
bool superNav::offersQuickHatch() const {
  const auto& egg = APP->session.egg;
  return hmeter->ui->visible && hmeter->counting() && !tutorialMode && !(egg && egg->isLocked());
}

void superNav::show(std::optional<point> at) {
  if (destroyed()) return;
  radialmenu->open();
  radialmenu->x = at.value_or(origin).x;
  radialmenu->y = at.value_or(origin).y;
  showHatching(true);
  if (!fixed) ui->toFront();
  openedTime = APP->gtime;
  post(evtSupernavOpened{});
}

void superNav::hide() {
  // Emptied first, so that `onBTouch` ignores presses while the menu folds up.
  openedTime.reset();
  radialmenu->close();
  post(evtSupernavClosed{});
}

void superNav::retire() {
  radialmenu->close();
  if (radialmenu->state() == radialmenu::closing) {
    // The picture moves to the parent, since it would otherwise go with this menu's own group. The
    // timer runs on the picture because this object is destroyed at once.
    const auto picture = radialmenu;
    picture->touchable = false;
    ui->parent()->insert(picture);
    picture->after(B.RADIALMENU_TRANSITION_SECONDS * 1000, [it = picture.get()] { it->destroy(); });
  }
  destroy();
}

bool superNav::isOpen() const { return radialmenu->state() == radialmenu::opened; }

void superNav::clear() {
  resting.reset();
  firstTap.reset();
  if (isOpen()) hide();
}

void superNav::feel(const touch& t) {
  if (t.phase == touch::began) return began(t);
  // Lifting the finger or straying more than 5 from the start ends the rest, but `firstTap` stays,
  // so a short tap can still be the first of two.
  if (t.phase != touch::moved || (t.at() - point{t.xStart, t.yStart}).length() > stillWithin) resting.reset();
}

void superNav::began(const touch& t) {
  if (firstTap && APP->gtime - firstTap->time <= B.navDoubleClickTime &&
      (t.at() - firstTap->finger.at()).length() <= B.navDoubleTapDist) {
    resting.reset();
    return show();
  }
  if (isOpen()) return clear();
  // The same touch begins both gestures; what follows decides which one it becomes.
  resting = firstTap = moment{APP->gtime, t};
}

void superNav::update() {
  qvSpriteBase::update();
  // Something in front may have taken the finger meanwhile, and its end.
  if (resting && (!enabled() || !fingers::down(resting->finger.id))) resting.reset();
  if (resting && APP->gtime >= resting->time + B.navHoldTime) {
    // Emptied before acting, so that one long rest switches the menu only once.
    resting.reset();
    if (radialmenu->state() == radialmenu::closed)
      show();
    else
      hide();
  }
  if (isOpen() && openedTime && APP->gtime >= *openedTime + B.navGoAwayTime) {
    resting.reset();
    hide();
  }
  // The count may end or the egg be locked while the menu stands open, so this is asked on each
  // update.
  if (hmeter && instahatch) instahatch->visible = offersQuickHatch();
}

void superNav::enable(buttonIds only) {
  qvSpriteBase::enable();
  mode = std::move(only);
}

void superNav::disabled() {
  disable();
  hide();
}

bool superNav::isButtonEnabled(const std::string& id) const {
  return id != ignoretag && (!mode || std::ranges::count(*mode, id) > 0);
}

void superNav::showState(radialItem& item) const {
  const bool on = isButtonEnabled(item.id);
  item.setEnabled(on);
  item.targetalpha = on ? 1 : .5;
}

void superNav::ignoreTag(const std::string& id) {
  // `ignoretag` is already the new one when the loop runs: going from "bedroom" to "bathroom", the
  // first is shown by the usual rules again and the second is dimmed.
  for (auto& changed : {std::exchange(ignoretag, id), id})
    if (auto* item = radialmenu->item(changed)) showState(*item);
}

void superNav::onBTouch(const std::string& id) {
  if (!openedTime) return;
  saveData.setBeenThere(id);
  if (fn) fn(id);
}
