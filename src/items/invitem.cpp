#include "items/invitem.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/dbtypes.h"
#include "data/modeluser.h"
#include "egg/clothslotspots.h"
#include "framework/log.h"
#include "items/itembase.h"
#include "items/itemlook.h"
#include "stage/clock.h"
#include "stage/image.h"
#include "ui/button.h"
#include "ui/inks.h"

namespace {

constexpr double enlarged = 100. / 85;  // the drawer's pictures

const char* tileArt(bool vmode) { return vmode ? "art/menus/wardrobe/bgitem.png" : "art/menus/inventory/bgitem.png"; }

template <class T>
void drop(std::shared_ptr<T>& part) {
  if (const auto old = std::exchange(part, nullptr)) old->destroy();
}

std::shared_ptr<newItemMarks> viewsMarks() { return std::dynamic_pointer_cast<newItemMarks>(APP->currentView); }

}  // namespace

invitem::invitem(const Args& a)
    : qvSpriteBase(a.at),
      item(a.item),
      smode(a.smode),
      large(a.large),
      vmode(a.vmode),
      rmode(a.rmode),
      hidden(a.hidden) {
  if (large) {
    if (!hidden) useLarge();
    return;
  }
  bg = ui->add<image>({.file = tileArt(vmode), .width = dw, .height = dh, .at = {.x = dw / 2, .y = dh / 2}});
  marks = ui->add<group>({});
  if (const auto& slot = getMSlot(item->def->slots); smode && slot.bgc) {
    bg->tint = *slot.bgc;
    if (slot.bgc->r != 0) Log::debug("Inventory item with non-zero color found!");
  }
  if (hidden)
    refresh();
  else
    useNormal();
}

void invitem::useNormal() {
  drop(icon);
  if (item->def->source == "local") {
    icon = item->getIcon({.parent = ui, .x = dw / 2, .y = dh / 2, .index = glow ? 3 : 2});
    fitInto(*icon, .8 * dw, dh, 1);
  }
  refresh();
}

void invitem::useLarge() {
  const ItemDef& def = *item->def;
  drop(icon);
  if (def.source != "local") return;
  icon = item->getIcon({.parent = ui}, true);
  const bool asWorn = smode && (def.free || getMSlot(def.slots).free);
  if (def.pic.empty()) icon->setScale(asWorn ? def.scale : def.picscale.value_or(def.scale));
}

void invitem::hide() {
  if (nohide || std::exchange(hidden, true)) return;
  bobbing.cancel();
  for (auto* part : {&icon, &overrect, &overicon}) drop(*part);
}

void invitem::show() {
  if (std::exchange(hidden, false)) {
    if (large)
      useLarge();
    else
      useNormal();
  }
}

void invitem::refresh() {
  if (large || destroyed()) return;
  drop(cbadge);
  for (auto* part : {&newBadge, &overrect, &overicon}) drop(*part);
  marks->clear();
  bobbing.cancel();
  if (icon) icon->y = dh / 2;
  const bool owned = item->owns() || smode || rmode;
  if (owned)
    showOwned();
  else
    showNonOwned();
  showNewBadge();
  if (icon && invitesTap() && !(owned && APP->session.intutorial)) bob();
}

void invitem::showOwned() {
  if (smode) return;
  if (item->def->uses > 1) showUses();
  if (item->getCount() < 2) return;
  cbadge = stackBadge(item->getCount(), .8, B.itemCountFontSize, B.itemCountFontSize - 5, {.parent = marks});
  cbadge->x = dw - (vmode ? .5 : .6) * cbadge->width();
  cbadge->y = dh - .3 * cbadge->height();
}

void invitem::showUses() {
  const auto tag = marks->add<image>({.file = "art/menus/inventory/taguses.png", .at = {.scale = .638461538}});
  const box size = tag->boundsInParent();
  tag->x = .6 * size.width();
  tag->y = dh - .3 * size.height();
  const int left = item->owns() ? item->getUse() : item->def->uses;
  marks
      ->add<label>({.text = stackText(left) + "/" + std::to_string(item->def->uses),
                    .font = face::AndesExtraBold,
                    .size = B.itemCountFontSize,
                    .ink = inks::white,
                    .at = {.x = tag->x, .y = tag->y}})
      ->shrinkTo(size.width() - 12);
}

void invitem::darken() {
  constexpr double darkness = .45;
  const auto belowMarks = [this] {
    return place{.parent = ui, .x = dw / 2, .y = dh / 2, .alpha = darkness, .index = ui->indexOf(*marks)};
  };
  overrect = make<image>({.file = tileArt(vmode), .width = dw, .height = dh, .at = belowMarks()});
  overicon = item->getIcon(belowMarks());
  overicon->setScale(icon->xScale);
  for (auto& part : {overrect, overicon}) part->tint = inks::text;
}

void invitem::showNonOwned() {
  if (icon) darken();
  const auto sale = marks->add<image>({.file = "art/menus/inventory/tagsale.png", .at = {.scale = .95}});
  sale->x = sale->boundsInParent().width() / 2;
  sale->y = sale->boundsInParent().height() / 2 + (vmode ? -5 : 5);
  if (!item->def->new_) return;
  const auto tag = marks->add<image>({.file = "art/menus/inventory/tagnew.png", .at = {.scale = enlarged}});
  tag->x = dw - .4 * tag->boundsInParent().width();
  tag->y = tag->boundsInParent().height() / 2;
}

void invitem::showNewBadge() {
  const auto view = viewsMarks();
  if (!view || item->owns() || !view->needsBadge(item->id()) || view->getBeenThere(item->id())) return;
  newBadge = marks->add<image>({.file = "art/iap/badgenew.png", .at = {.x = dw + 8, .y = -8, .scale = .5}});
  newBadge->anchorX = 1, newBadge->anchorY = 0;
}

void invitem::removeNewBadge() {
  if (!newBadge) return;
  drop(newBadge);
  if (const auto view = viewsMarks()) view->setBeenThere(item->id());
}

/// It was used, and the player has not yet seen which personality it favours.
bool invitem::invitesTap() const {
  const auto& user = APP->session.user;
  if (!user || smode || item->def->src == "medicine" || user->itemPersonalitySeen.contains(item->id())) return false;
  const auto used = user->itemsUsed.find(item->id());
  return used != user->itemsUsed.end() && used->second > 0;
}

void invitem::bob() {
  dice own(static_cast<std::uint64_t>(nid));
  const auto phase = static_cast<double>(own.whole(1, 500));
  const auto slowness = static_cast<double>(200 + own.whole(-12, 12));
  bobbing = eachFrame([=, this] {
    const bool goesOn = invitesTap();
    icon->y = dh / 2 + (goesOn ? 12 * std::sin((APP->time + phase) / slowness) : 0);
    if (overicon) overicon->y = icon->y();
    if (!goesOn) bobbing.cancel();
  });
}

std::shared_ptr<invitem> invitem::clone(point at) const {
  return make<invitem>({.item = item, .large = true, .at = {.x = at.x, .y = at.y, .id = "carried"}});
}

void invitem::select() {
  if (glow || destroyed()) return;
  const point middle = bg ? point{dw / 2, dh / 2} : point{};
  glow = ui->add<image>({.file = "art/menus/itemglow.png", .at = {.x = middle.x, .y = middle.y, .index = bg ? 2 : 1}});
  glow->touchable = false;
}

void invitem::deselect() { drop(glow); }

void invitem::showRemove() {
  if (remb || item->def->type & (DBTypes::EYES | DBTypes::MOUTH)) return;
  remb = ui->add<button>({.defaultFile = "art/menus/bcancel.png",
                          .onRelease = [this] { ui->postHere(removeTile{self<invitem>()}); },
                          .at = {.x = dw + 14, .y = dh / 2, .scale = .6, .id = "remove_" + item->id()}});
}

void invitem::hideRemove() { drop(remb); }

double invitem::fullHeight() const {
  box all{0, 0, dw, dh};
  if (marks && marks->count() > 0) all.add(marks->bounds());
  if (remb) all.add(remb->boundsInParent());
  return all.height();
}
