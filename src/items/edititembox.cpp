#include "items/edititembox.h"
#include "items/placement.h"
#include "stage/shape.h"
#include "ui/inks.h"

namespace {
double angleOf(point p) { return std::atan2(p.y, p.x) * RAD2DEG; }
}  // namespace

editItemBox::editItemBox(const Args& a)
    : qvSpriteBase(a.at),
      actor(a.actor),
      around(ui->add<group>({.at = {.visible = false}})),
      outline(around->add<group>({})),
      handles(around->add<group>({})) {
  for (const point corner : {point{-1, -1}, {1, -1}, {1, 1}, {-1, 1}, {0, 0}}) addHandle(corner);
}

void editItemBox::addHandle(point corner) {
  corners.push_back(corner);
  const auto handle = handles->add<group>({.at = {.id = "handle" + std::to_string(corners.size())}});
  handle->add<disc>({.radius = 20, .look = {.fill = inks::text}});
  handle->add<disc>({.radius = 16});
  handle->onTouch([this, inMiddle = corner == point{}](touch& t) { return feel(t, inMiddle); });
}

void editItemBox::setTarget(const std::shared_ptr<PlacedItem>& item) {
  target = item && item->img && item->vd ? item : nullptr;
  around->visible = target != nullptr;
  if (target) refresh();
}

void editItemBox::refresh() {
  const node& worn = *target->img;
  const point middle = worn.toContent({}), half = point{worn.width(), worn.height()} * (worn.xScale / 2);
  around->x = middle.x, around->y = middle.y;
  around->rotation = worn.rotation;
  std::vector<point> line;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    node& handle = *handles->children()[i];
    handle.x = corners[i].x * half.x, handle.y = corners[i].y * half.y;
    line.push_back({handle.x, handle.y});
  }
  line.back() = line.front();
  handles->visible = target->free;
  outline->clear();
  makeLine({.points = line, .ink = inks::text, .width = 2, .at = {.parent = outline}});
  makeLine({.points = line, .ink = inks::white, .width = 2, .at = {.parent = outline, .x = -2, .y = -2}});
}

bool editItemBox::feel(const touch& t, bool inMiddle) {
  if (!target || !t.keep()) return true;
  node& worn = *target->img;
  worn.alpha = t.phase == touch::began || t.phase == touch::moved ? .75 : 1;
  if (t.phase == touch::began) before = {{worn.x, worn.y}, worn.rotation, worn.xScale};
  if (t.phase != touch::moved) return true;
  if (inMiddle)
    placement::follow(*target, before.at, t, *actor);
  else
    turnAndSize(t);
  refresh();
  return true;
}

void editItemBox::turnAndSize(const touch& t) {
  const point middle{around->x, around->y}, from = point{t.xStart, t.yStart} - middle, to = t.at() - middle;
  const double grown = std::pow(to.length() / std::max(from.length(), 1.), 2) - 1, own = target->def->scale;
  target->img->rotation = before.rotation + angleOf(to) - angleOf(from);
  target->img->setScale(std::clamp(before.scale * (1 + grown / 2), .5 * own, 1.5 * own));
  placement::keepRotation(*target);
  placement::keepScale(*target);
}
