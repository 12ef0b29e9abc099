// What the creature wears.
#include "app/app.h"
#include "data/dbtable.h"
#include "data/modelegg.h"
#include "egg/eggshell.h"
#include "egg/propitem.h"
#include "egg/tumbkinactor.h"
#include "framework/appconsts.h"
#include "framework/log.h"

namespace {

using visualList = std::vector<std::shared_ptr<VisualEntry>>;

std::shared_ptr<VisualEntry> faceEntry(const eggBody& type, std::size_t part) {
  return std::make_shared<VisualEntry>(VisualEntry{.id = type.face[part], .face = true});
}

/// The list holds the clothes first and the stickers after them, each from the front to the back.
void enter(visualList& list, const PlacedItem& item) {
  const auto behind = [&](auto& entry) {
    const auto def = findClothes(entry->id);
    return def && getMSlot(def->slots).o >= item.mslot.o;
  };
  list.insert(std::ranges::find_if(list, behind), item.vd);
}

bool hasPreview(const PlacedItem& item) {
  return !item.free && !item.isFace() && (!item.mslot.nolim || item.mslot.preview);
}

std::shared_ptr<node> pictureOf(const ItemDef& def, const std::optional<itemImage>& which, place at) {
  if (!which) return nullptr;
  if (const int* frame = std::get_if<int>(&*which)) return def.sheet.empty() ? nullptr : propitem(def, at, *frame);
  at.rotation += def.rot;
  return make<image>({.file = CONST::RES() + std::get<std::string>(*which) + ".png", .at = at});
}

std::optional<itemImage> mainPicture(const ItemDef& def) {
  if (def.img || def.icon.empty()) return def.img;
  return def.icon;
}

void setVisible(const PlacedItem& item, bool visible) {
  item.eachImage([=](node& n) { n.visible = visible; });
}

}  // namespace

point slotPoint(const clothSlot& slot, const spot& dx, const spot& dy) {
  using eggshell::dim;
  return {dim(slot.fx) + dim(dx), dim(slot.fy) + dim(dy)};
}

void tumbkinactor::dress() {
  if (model && model->visuals.empty()) model->visuals = {faceEntry(bodydata, 0), faceEntry(bodydata, 1)};
  restoreVisuals(model ? model->visuals : visualList{});
}

void tumbkinactor::restoreVisuals(const visualList& list, std::optional<int> maxLayers, double fadeMs) {
  if (list.empty()) return restoreVisuals({faceEntry(bodydata, 0), faceEntry(bodydata, 1)});
  const int all = static_cast<int>(list.size());
  for (int i = std::min(all, maxLayers.value_or(all)); i-- > 0;) restore(list[static_cast<std::size_t>(i)], fadeMs);
  if (!eyes) wearTypeFace(0);
  if (!mouth) wearTypeFace(1);
  fitMask();
}

/// In place of a face that the list does not give: below all clothes.
void tumbkinactor::wearTypeFace(std::size_t part) {
  restore(faceEntry(bodydata, part), 0);
  clothui->insert(worn.back()->img, clothui->indexOf(*boutline) + 1);
}

void tumbkinactor::restore(const std::shared_ptr<VisualEntry>& entry, double fade) {
  const auto def = findClothes(entry->id);
  if (!def) return Log::warn("tumbkinactor:restoreVisuals - Unable to find item in vis array: {}", entry->id);
  const auto item = std::make_shared<PlacedItem>(def);
  item->vd = entry;
  show(item, *entry, fade);
  takeSlots(item);
}

tumbkinactor::dressed tumbkinactor::addProp(const std::shared_ptr<const ItemDef>& def, const wearing& how) {
  if (!def) return {};
  const auto item = std::make_shared<PlacedItem>(def);
  if (how.preview && (propPrev || !hasPreview(*item))) return {};
  const point at =
      item->free ? getBody(item->mslot)->toLocal({how.x, how.y}) : slotPoint(item->mslot, def->dx, def->dy);
  const VisualEntry where{
      .id = def->id, .x = at.x, .y = at.y, .rotation = how.rot, .scale = how.scale.value_or(def->scale)};
  show(item, where, how.fade);
  fitMask();
  if (how.preview) {
    propPrev = item;
    const auto hidden = holdersOf(*item);
    for (auto& old : hidden) setVisible(*old, false);
    return {item, hidden};
  }

  item->vd = std::make_shared<VisualEntry>(where);
  const auto displaced = takeSlots(item);
  if (model) {
    for (auto& old : displaced) model->applyItem(*old->def, {.remove = true});
    enter(model->visuals, *item);
    model->applyItem(*def);
    modified = true;
  }
  return {item, displaced};
}

void tumbkinactor::show(const std::shared_ptr<PlacedItem>& item, const VisualEntry& where, double fade) {
  const ItemDef& def = *item->def;
  const auto& front = getBody(item->mslot);
  const auto placed = [&](const std::shared_ptr<group>& layer, point p, double scale) {
    return place{.parent = layer, .x = p.x, .y = p.y, .rotation = where.rotation, .scale = scale};
  };
  const auto fixed = [&](const std::optional<spot>& dx, const std::optional<spot>& dy) {
    return slotPoint(item->mslot, dx.value_or(def.dx), dy.value_or(def.dy));
  };
  const place main = placed(front, item->free ? point{where.x, where.y} : fixed({}, {}), where.scale);
  item->img = !item->isFace()            ? pictureOf(def, mainPicture(def), main)
              : def.type & DBTypes::EYES ? setEyes(def, main)
                                         : setMouth(def, main);
  item->imgf = pictureOf(def, def.imgf, placed(front, fixed(def.dxf, def.dyf), def.scalef.value_or(where.scale)));
  item->imgb = pictureOf(def, def.imgb, placed(clothbgui, fixed(def.dxb, def.dyb), def.scaleb.value_or(where.scale)));
  worn.push_back(item);

  item->eachImage([&](node& n) {
    if (APP->microdebug) n.alpha = .5;
    if (fade > 0 && !item->isFace()) move(n, {.alpha = 0, .time = fade, .from = true});
  });
}

/// New eyes or a new mouth go on with the expression of the old.
std::shared_ptr<node> tumbkinactor::setEyes(const ItemDef& def, const place& at) {
  const eggBody* needs = model ? &model->bodydata() : nullptr;
  if (const auto old = std::exchange(eyes, make<tkeyes>({.def = def, .bodydat = needs, .at = at}))) {
    eyes->takeOver(*old);
    old->destroy();
  }
  return eyes;
}

std::shared_ptr<node> tumbkinactor::setMouth(const ItemDef& def, const place& at) {
  const eggBody* needs = model ? &model->bodydata() : nullptr;
  if (const auto old = std::exchange(mouth, make<tkmouth>({.def = def, .bodydat = needs, .at = at}))) {
    mouth->gotoState(old->state);
    old->destroy();
  }
  return mouth;
}

/// Each of them once, however many of the item's slots it holds.
std::vector<std::shared_ptr<PlacedItem>> tumbkinactor::holdersOf(const PlacedItem& item) const {
  std::vector<std::shared_ptr<PlacedItem>> found;
  for (const int slot : item.def->slots)
    if (const auto it = props.find(slot); it != props.end() && std::ranges::count(found, it->second) == 0)
      found.push_back(it->second);
  return found;
}

std::vector<std::shared_ptr<PlacedItem>> tumbkinactor::takeSlots(const std::shared_ptr<PlacedItem>& item) {
  const auto displaced = holdersOf(*item);
  for (auto& old : displaced) removeProp(old);
  for (const int slot : item->def->slots)
    if (!getMSlot(slot).nolim) props[slot] = item;
  return displaced;
}

void tumbkinactor::removeProp(const std::shared_ptr<PlacedItem>& which) {
  const auto item = which;  // the caller's may be one of those that go
  if (!item) return;
  item->eachImage([](node& n) { n.destroy(); });
  std::erase(worn, item);
  std::erase_if(props, [&](auto& held) { return held.second == item; });
}

void tumbkinactor::clearPreview() {
  const auto preview = std::exchange(propPrev, nullptr);
  if (!preview) return;
  removeProp(preview);
  for (auto& hidden : holdersOf(*preview)) setVisible(*hidden, true);
}

void tumbkinactor::clearSlots(const std::vector<int>& slots) {
  for (const int slot : slots) props.erase(slot);
}

void tumbkinactor::hideProps() {
  for (auto& item : worn)
    if (!item->isFace()) setVisible(*item, false);
}

void tumbkinactor::showProps() {
  for (auto& item : worn) setVisible(*item, true);
}

void tumbkinactor::destroyProps() {
  propPrev.reset();
  for (auto& item : std::vector(worn))
    if (!item->isFace()) removeProp(item);
  fitMask();
}

std::shared_ptr<PlacedItem> tumbkinactor::wearerOf(const node& image) const {
  for (auto& item : worn)
    if (item->img.get() == &image || item->imgf.get() == &image || item->imgb.get() == &image) return item;
  return nullptr;
}

std::vector<wornImage> tumbkinactor::getBodyVisuals() const {
  std::vector<wornImage> all;
  for (auto& holder : {clothui, bodyui, clothbgui})
    for (auto& child : holder->children())
      if (auto item = wearerOf(*child)) all.push_back({child, std::move(item)});
  return all;
}

void tumbkinactor::reorderProp(const std::shared_ptr<node>& image, int direction) {
  if (!model || !image) return;
  const auto item = wearerOf(*image);
  if (!item) return Log::info("tumbkinactor.reorderProp: vis has no pdat??");
  const int step = direction > 0 ? 1 : -1;
  stepInLayer(image, step);
  if (item->imgb && item->imgb != image) stepInLayer(item->imgb, -step);
}

/// Only worn pictures count as neighbours: so the layer keeps the order of the egg's list, whatever dirt lies between.
void tumbkinactor::stepInLayer(const std::shared_ptr<node>& image, int step) {
  group* const holder = image->parent();
  if (!holder) return;
  for (int i = holder->indexOf(*image) + step; i >= 1 && i <= holder->count(); i += step)
    if (wearerOf(*holder->children()[static_cast<std::size_t>(i - 1)])) return holder->insert(image, i);
}

std::vector<wornImage> tumbkinactor::openEditMode() {
  editing = true;
  fitMask();
  return getBodyVisuals();
}

void tumbkinactor::closeEditMode() {
  editing = false;
  fitMask();
  raiseDirt();
}
