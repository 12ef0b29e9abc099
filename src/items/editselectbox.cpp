#include "items/editselectbox.h"
#include "app/tuning.h"
#include "framework/appsize.h"
#include "framework/touchbutton.h"
#include "items/itembase.h"
#include "items/placement.h"

editSelectBox::editSelectBox(const Args& a) : qvSpriteBase(a.at), actor(a.actor) {
  if (B.enableRotateArrows) {
    left = addArrow(-1);
    right = addArrow(1);
  }
}

std::shared_ptr<qvImageButton> editSelectBox::addArrow(int side) {
  auto arrow = make<qvImageButton>({.img = "art/menus/wardrobe/rotatearrowleft.png",
                                    .flipped = side > 0,
                                    .at = {.parent = ui, .visible = false, .id = side > 0 ? "turnright" : "turnleft"},
                                    .repeatable = true,
                                    .rdelay = B.repeatrotateRepeatDelay,
                                    .rtick = B.rotateRepeatTick,
                                    .clickFunc = [this, side](const click&) { turn(side); }});
  hear<clickend>(arrow->ui->events(), [this] { ui->postHere(editboxevent{editboxevent::done}); });
  return arrow;
}

void editSelectBox::setTarget(const std::shared_ptr<PlacedItem>& item) {
  if (overlay) std::exchange(overlay, nullptr)->destroy();
  applyScale();  // a pinch that is cut off counts as it is seen
  applyRotation();
  carries = false;
  target = item && item->img && item->vd ? item : nullptr;
  if (left) left->ui->visible = right->ui->visible = target && target->free;
  if (!target) return;
  scale = target->img->xScale;
  overlay = ui->add<group>({.at = {.index = 1, .id = "editbox"}});
  const auto icon = ItemBase(target->def).getIcon({.parent = overlay, .alpha = 0});
  icon->hitTestable = true;
  move(*icon, {.alpha = B.selectedItemOverAlpha, .time = 200});
  overlay->onTouch([this](touch& t) { return feel(t); });
  refresh();
  placeArrows();
}

void editSelectBox::update() {
  qvSpriteBase::update();
  refresh();
}

void editSelectBox::refresh() {
  if (!target) return;
  const node& worn = *target->img;
  const point at = worn.toContent({});
  overlay->x = at.x, overlay->y = at.y;
  overlay->setScale(worn.xScale);
  overlay->rotation = worn.rotation - target->def->rot;
}

void editSelectBox::placeArrows() {
  if (!left) return;
  const double size = left->ui->width(), edge = size / 2 + 10;
  const box around = overlay->boundsInParent();
  const double height = std::max(around.top - .35 * size, AS::screen().top + edge);
  left->setLoc(std::max(around.left - .35 * size, AS::w30 + 15), height);
  right->setLoc(std::min(around.right + .35 * size, AS::width - edge), height);
}

void editSelectBox::turn(int side) {
  if (!target) return;
  target->img->rotation = std::floor(target->img->rotation + side * B.rotationStep);
  placement::keepRotation(*target);
  refresh();
  ui->postHere(editboxevent{editboxevent::focused});
}

/// A finger that only trembles is not a move yet: it may be the first of a pinch.
bool editSelectBox::feel(const touch& t) {
  constexpr double tremble = 6;
  if (!target->free || (carries && !t.mine()) || !t.keep()) return false;
  if (t.phase == touch::began) {
    movedFrom = {target->img->x, target->img->y};
  } else if (t.phase != touch::moved) {
    carries = false;
    ui->postHere(editboxevent{editboxevent::done});
  } else if (carries || t.way().length() >= tremble) {
    if (!std::exchange(carries, true)) ui->postHere(editboxevent{editboxevent::focused});
    placement::follow(*target, movedFrom, t, *actor);
    refresh();
    placeArrows();
  }
  return true;
}

void editSelectBox::percentScale(double factor) {
  if (!target) return;
  target->img->setScale(std::clamp(scale * factor, B.minItemScale, B.maxItemScale));
  refresh();
  placeArrows();
}

void editSelectBox::applyScale() {
  if (!target) return;
  scale = target->img->xScale;
  placement::keepScale(*target);
}

void editSelectBox::absRotate(double degrees) {
  if (!target) return;
  if (!turnedFrom) turnedFrom = target->img->rotation();
  target->img->rotation = *turnedFrom + degrees;
  refresh();
}

void editSelectBox::applyRotation() {
  turnedFrom.reset();
  if (target) placement::keepRotation(*target);
}
