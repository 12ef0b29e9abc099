#include "care/wardrobe/clotheseditor.h"
#include "app/app.h"
#include "app/tuning.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/gestures.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "items/dbmanager.h"
#include "items/editselectbox.h"
#include "items/iconscroller.h"
#include "items/itembase.h"
#include "items/itemlook.h"
#include "items/wardrobeinventory.h"
#include "ui/addondialog.h"
#include "ui/button.h"
#include "ui/sounds.h"

void putBack(modelEgg& egg, const std::shared_ptr<VisualEntry>& entry) {
  if (std::erase(egg.visuals, entry) > 0) APP->items->getItem(entry->id)->incCount();
}

clothesEditor::clothesEditor(const Args& a)
    : egg(a.egg), actor(a.actor), inv(a.inv), scrim(a.scrim), changed(a.changed) {
  box = make<editSelectBox>({.actor = actor, .at = a.at});
  hear<editboxevent>(box->ui->events(), [this](const editboxevent& e) {
    if (e.type == editboxevent::focused) {
      pgest->disable();
      return;
    }
    pgest->clearAll();
    pgest->enable();
    changed({});
  });
  pgest = make<pinchGesture>({.host = a.at.parent,
                              .minD = B.minPinchDistToStart,
                              .leftMin = AS::w30 - 10,
                              .fn = [this](const pinchReport& e) { onPinch(e); },
                              .debug = APP->env > Application::ENV_BETA});
  pgest->disable();
  bus& list = inv->ui->events();
  hear<selectTile>(list, [this](auto& e) { onInvSelect(e.item); });
  hear<upitem>(list, [this](auto& e) { e.abort = !pass(*e.item, -1); });
  hear<downitem>(list, [this](auto& e) { e.abort = !pass(*e.item, 1); });
  hear<removeTile>(list, [this](auto& e) { askToRemove(e.target); });
  layoutEditItems();
  const auto first = std::ranges::find_if(edititems, [&](auto& w) { return w.pdat && w.item->id() == a.selected; });
  if (first != edititems.end()) inv->selectItem(first->item);
}

void clothesEditor::onDestroy() {
  if (!actor->destroyed()) actor->closeEditMode();
  box->destroy();
  pgest->destroy();
}

void clothesEditor::update() { box->update(); }

void clothesEditor::forgetFingers() { pgest->clearAll(); }

void clothesEditor::layoutEditItems() {
  const auto images = actor->openEditMode();
  for (auto& heard : std::exchange(wornTouches, {})) heard.cancel();
  edititems.clear();
  itemlist::items listed;
  for (auto& entry : egg->visuals) {
    const auto def = APP->items->getById(entry->id, "clothes");
    if (!def) {
      Log::error("svWardrobe: Cannot load user's item into edit list! id:{}, table:clothes", entry->id);
      continue;
    }
    const auto image = std::find_if(images.begin(), images.end(), [&](auto& i) { return i.pdat->vd == entry; });
    if (image == images.end()) Log::info("   NO VIS?! i,id: {},{}", edititems.size() + 1, entry->id);
    listed.push_back(std::make_shared<ItemBase>(def));
    hearTouches(edititems.emplace_back(worn{listed.back(), entry, image == images.end() ? nullptr : image->pdat}));
  }
  inv->setItems(listed, true, true);
}

std::vector<clothesEditor::worn>::iterator clothesEditor::wornAs(const invitem& tile) {
  return std::find_if(edititems.begin(), edititems.end(), [&](auto& w) { return w.item == tile.item; });
}

/// A tap on the creature selects what lies there, if the player may place it.
void clothesEditor::hearTouches(const worn& w) {
  if (!w.pdat || !w.pdat->free || !w.pdat->img) return;
  wornTouches.push_back(w.pdat->img->onTouch(lasting(), [this, item = w.item](touch& t) {
    if (!t.keep()) return false;
    if (t.phase == touch::began || t.phase == touch::moved) return true;
    pgest->clearAll();
    if (t.phase == touch::cancelled || !t.target->contentBounds().contains(t.at())) return true;
    select({});
    inv->selectItem(item);
    return true;
  }));
}

void clothesEditor::onInvSelect(const std::shared_ptr<invitem>& tile) {
  const auto& pdat = wornAs(*tile)->pdat;
  if (!pdat || !pdat->free) return inv->highlight(selectedItm);
  select(tile == selectedItm ? nullptr : tile);
}

void clothesEditor::select(const std::shared_ptr<invitem>& tile) {
  selectedItm = tile;
  inv->highlight(tile);
  box->setTarget(tile ? wornAs(*tile)->pdat : nullptr);
  if (tile)
    pgest->enable();
  else
    pgest->disable();
  moves().cancel(*scrim);
  scrim->move(*scrim, {.alpha = tile ? B.wardrobeScrimAlpha : 0, .time = 100});
}

/// Fingers that begin close together, as the right mouse button's always do, count as if they were a hand apart: else
/// the least move would double the size.
void clothesEditor::onPinch(const pinchReport& e) {
  constexpr double handWidth = 160;
  if (!selectedItm) {
    pgest->disable();
    return;
  }
  if (e.state != pinchReport::states::pinch) {  // what was reached stays, also when a finger has gone and comes again
    pinchedFrom = e.d;
    return changed([this] {
      box->applyScale();
      box->applyRotation();
    });
  }
  box->percentScale(std::pow(1 + (e.d - pinchedFrom) / std::max(pinchedFrom, handWidth), 2));
  if (B.enablePinchRotation) box->absRotate(e.drot);
}

/// Clothes change places only with clothes, and stickers with stickers.
bool clothesEditor::pass(const invitem& tile, int step) {
  const auto mine = wornAs(tile);
  if (step < 0 ? mine == edititems.begin() : mine + 1 == edititems.end()) return false;
  const auto other = mine + step;
  if (!mine->pdat || !other->pdat || mine->pdat->mslot.o != other->pdat->mslot.o) return false;
  changed([&] {
    const auto placeOf = [this](const worn& w) { return std::find(egg->visuals.begin(), egg->visuals.end(), w.entry); };
    std::iter_swap(placeOf(*mine), placeOf(*other));
    actor->reorderProp(mine->pdat->img, -step);
  });
  std::iter_swap(mine, other);
  return true;
}

void clothesEditor::askToRemove(const std::shared_ptr<invitem>& tile) {
  const auto dialog = APP->dialogs->openDialog({.title = L("removePropTitle"),
                                                .text = L("removePropDesc"),
                                                .buttons = {"cancel", "ok"},
                                                .callback = whileHere([this, tile](const std::string& key) {
                                                  if (key == "ok") removeItem(*tile);
                                                })});
  if (!dialog) return;
  const auto paper = dialog->dbg->boundsInParent();
  dialog->bui->x = paper.left;
  dialog->buttons.front().button->x = .36 * paper.width();
  dialog->buttons.back().button->x = .64 * paper.width();
  const auto icon = tile->item->getIcon({.parent = dialog->gui, .x = AS::w50, .y = AS::h50 - 20});
  fitInto(*icon, AS::w80, AS::h25, 1);
}

void clothesEditor::removeItem(const invitem& tile) {
  const auto it = wornAs(tile);
  if (it == edititems.end()) return;
  const worn gone = *it;
  playSound("trash1");
  select({});
  changed([&] {
    if (gone.pdat) egg->applyItem(*gone.item->def, {.remove = true});
    actor->removeProp(gone.pdat);
    putBack(*egg, gone.entry);
  });
  const double scrolled = inv->scroll->sui->y;
  layoutEditItems();
  inv->scroll->sui->y = scrolled;
  inv->layout();
}
