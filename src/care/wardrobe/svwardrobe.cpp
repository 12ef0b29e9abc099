#include "care/wardrobe/svwardrobe.h"
#include "app/app.h"
#include "app/tuning.h"
#include "care/nav/supernav.h"
#include "care/vgame.h"
#include "data/booking.h"
#include "data/dbtypes.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "egg/personalityemblem.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/gestures.h"
#include "framework/inspector.h"
#include "framework/localizer.h"
#include "framework/log.h"
#include "items/dbmanager.h"
#include "items/editselectbox.h"
#include "items/iconscroller.h"
#include "items/inventory.h"
#include "items/itembase.h"
#include "items/itemlook.h"
#include "items/wardrobeinventory.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "ui/addondialog.h"
#include "ui/button.h"
#include "ui/scrim.h"
#include "ui/sounds.h"

namespace {
const roomEntry wardrobeEntry("wardrobe", makeRoom<svWardrobe>);

/// The pictures on the session's creature: where they are, and their order from the back to the front of each layer.
json drawnClothes() {
  json all = {{"order", json::array()}};
  const auto actor = APP->session.egg ? APP->session.egg->actor.lock() : nullptr;
  if (!actor) return all;
  for (auto& [image, item] : actor->getBodyVisuals()) {
    all["order"].push_back(item->id());
    all[item->id()] = {std::lround(image->x), std::lround(image->y), std::lround(image->rotation), image->xScale()};
  }
  return all;
}
const bool wornOffered = [] {
  inspector::offer("worn", drawnClothes);
  return true;
}();

/// Where something lands that is put on as it is bought.
point firstPlace(const ItemDef& item, const tumbkinactor& actor) {
  if (item.type & DBTypes::EYEWEAR) return actor.eyes->toContent({0, actor.eyes->eyedy});
  return actor.bodyui->toContent({0, actor.mouth->y + actor.mouth->dy});
}

}  // namespace

svWardrobe::svWardrobe(vGame& h) : roomBase(h) {
  takeOverScreen();
  for (const char* sound : {"wrenching", "yeah1", "trash1"}) APP->audio->loadSound(sound);
  scrim = makeVeil({.parent = ui, .x = AS::w50, .y = AS::h50, .alpha = 0}, {0, 0, 0});
  makeList();
  makeButtons();
  pgest = make<pinchGesture>({.host = ui,
                              .minD = B.minPinchDistToStart,
                              .leftMin = AS::w30 - 10,
                              .fn = [this](const pinchReport& e) { onPinch(e); },
                              .debug = APP->env > Application::ENV_BETA});
  pgest->disable();
  if (!APP->session.visiting && APP->session.user->playedThrough())
    ui->add<personalityemblem>({.source = egg, .at = {.x = AS::w70 - 13, .y = AS::h10 - 5, .alpha = 0}});
  followWindow(*this, [this](const stage::box&) { fitWindow(); });
  APP->AT("svwardrobe");
}

void svWardrobe::takeOverScreen() {
  host.setFG();
  host.setBG();
  host.hideMeters();
  host.mui->visible = false;
  const int tab = APP->session.inventoryIdx;
  if (host.inv) host.inv->setMenu();
  APP->session.inventoryIdx = tab;
  actor->x = AS::w70 - 10, actor->y = AS::height - 50;
  actor->update();
  if (host.ticklemg) {
    host.ticklemg->stop();
    host.ticklemg->enable(false);
  }
  arrangeNav();
}

void svWardrobe::arrangeNav() {
  if (!host.nav) return;
  host.nav->setOrigin(point{AS::w70 - 15, AS::h50});
  if (box) host.nav->disable();
}

void svWardrobe::onDestroy() {
  if (box) showEditing(false);
  if (!actor->destroyed()) actor->clearPreview();
  pgest->destroy();
  if (const auto& back = host.btnBack) back->x = AS::screen().left + back->width() / 2 + B.edgeBuffer;
  host.mui->visible = true;
  if (host.ticklemg && !host.ticklemg->destroyed()) host.ticklemg->enable(true);
  APP->items->unload();
  roomBase::onDestroy();
}

void svWardrobe::makeList() {
  inv = make<wardrobeInventory>({.at = {.parent = ui}});
  bus& list = inv->ui->events();
  hear<drag>(list, [this](auto& e) { onInvDrag(e); });
  hear<dragCancelled>(list, [this] {
    actor->clearPreview();
    showMood("default");
  });
  hear<newitem>(list, [this](auto& e) {
    after(1, [this, item = e.item] { addItemToEgg(item, firstPlace(*item->def, *actor)); });
  });
  hear<selectTile>(list, [this](auto& e) { onInvSelect(e.item); });
  hear<upitem>(list, [this](auto& e) { e.abort = !pass(*e.item, -1); });
  hear<downitem>(list, [this](auto& e) { e.abort = !pass(*e.item, 1); });
  hear<removeTile>(list, [this](auto& e) { askToRemove(e.target); });
  APP->items->load({"clothes"}, true);
  openTab(0);
}

/// With 0 the one that the session remembers, else the first.
void svWardrobe::openTab(int index) {
  inv->setMenu({"eye", "hat", "hair", "onsie", "acc", "sticker"});
  if (inv->selectedidx == 0) inv->selectIdx(std::max(index, 1));
}

void svWardrobe::makeButtons() {
  svbui = ui->add<group>({});
  bedit = svbui->add<button>(
      {.defaultFile = "art/menus/wardrobe/bedit.png", .onRelease = [this] { onEdit(); }, .at = {.id = "edit"}});
  const auto noPinch = [this] { pgest->clearAll(); };
  bdone = svbui->add<button>({.defaultFile = "art/menus/bok.png",
                              .fine = true,
                              .onPress = noPinch,
                              .onRelease = [this] { onEditDone(); },
                              .onCancel = noPinch,
                              .at = {.scale = 1.3, .visible = false, .id = "done"}});
}

void svWardrobe::fitWindow() {
  svbui->x = AS::screen().right - bedit->width() / 2 - B.edgeBuffer;
  svbui->y = AS::height - bedit->height() / 2 - B.edgeBuffer;
  if (const auto& back = host.btnBack) back->x = AS::screen().left + 3.7 * back->width() + B.edgeBuffer;
}

std::vector<std::shared_ptr<node>> svWardrobe::notInPhoto() { return {inv->ui, svbui}; }

void svWardrobe::update() {
  inv->update();
  if (box) box->update();
}

void svWardrobe::clearNav() {
  if (host.nav) host.nav->clear();
}

/// For so long, or until the next one.
void svWardrobe::showMood(const std::string& mood, double ms) {
  resetMood.cancel();
  actor->setMood(mood);
  if (ms > 0) resetMood = after(ms, [this] { actor->setMood("default"); });
}

/// What the creature wears and what the house holds are saved together.
void svWardrobe::changed(const std::function<void()>& how) {
  book([&] {
    if (how) how();
    if (!std::exchange(changeReported, true)) APP->session.user->setShareRequired(true);
  });
}

// Dressing

void svWardrobe::onInvDrag(const drag& e) {
  if (box) return;
  clearNav();
  const auto item = e.item->item;
  const bool over = actor->isOver(*e.item->ui, *item->def);
  if (e.started) showMood("wardrobeDrag");
  if (over && !e.ended) {
    actor->addProp(item->def, {.preview = true});
    return;
  }
  actor->clearPreview();
  if (!e.ended) return;
  showMood("default");
  if (over && e.ev) addItemToEgg(item, e.ev->at());
}

void svWardrobe::addItemToEgg(const std::shared_ptr<ItemBase>& item, point at) {
  if (!item->owns()) return;
  actor->clearPreview();
  editselect = item->id();
  std::shared_ptr<PlacedItem> put;
  changed([&] {
    const auto result = actor->addProp(item->def, {.x = at.x, .y = at.y});
    put = result.item;
    item->decCount();
    for (auto& old : result.displaced) putBack(old->vd);
  });
  showMood("wardrobePlace", 1000);
  if (!put->free) return inv->selectIdx(inv->selectedidx);
  inv->isScrolling = false;
  onEdit();
}

void svWardrobe::putBack(const std::shared_ptr<VisualEntry>& entry) {
  if (std::erase(egg->visuals, entry) > 0) APP->items->getItem(entry->id)->incCount();
}

// The edit mode

void svWardrobe::onEdit() {
  if (box || inv->isScrolling || inv->selected) return;
  playSound("wrenching");
  lastidx = inv->selectedidx;
  inv->smaller();
  box = make<editSelectBox>({.actor = actor, .at = {.parent = ui, .index = ui->indexOf(*inv->ui)}});
  hear<editboxevent>(box->ui->events(), [this](const editboxevent& e) {
    if (e.type == editboxevent::focused) {
      pgest->disable();
      return;
    }
    pgest->clearAll();
    pgest->enable();
    changed();
  });
  showEditing(true);
  layoutEditItems();
  const auto last = std::ranges::find_if(edititems, [&](auto& w) { return w.pdat && w.item->id() == editselect; });
  if (last != edititems.end()) inv->selectItem(last->item);
}

void svWardrobe::onEditDone() {
  if (!box) return;
  playSound("yeah1");
  if (selectedItm) editselect.clear();
  select({});
  showEditing(false);
  std::exchange(box, nullptr)->destroy();
  for (auto& heard : std::exchange(wornTouches, {})) heard.cancel();
  edititems.clear();
  changed();
  inv->larger();
  openTab(lastidx);
}

void svWardrobe::showEditing(bool on) {
  setMultitouch(on);
  clearNav();
  if (host.nav) {
    if (on)
      host.nav->disable();
    else
      host.nav->enable();
  }
  for (auto& b : {host.btnBack, host.screenCapButton, bedit})
    if (b) b->visible = !on;
  bdone->visible = on;
  if (!on && !actor->destroyed()) actor->closeEditMode();
}

void svWardrobe::layoutEditItems() {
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

std::vector<svWardrobe::worn>::iterator svWardrobe::wornAs(const invitem& tile) {
  return std::find_if(edititems.begin(), edititems.end(), [&](auto& w) { return w.item == tile.item; });
}

/// A tap on the creature selects what lies there, if the player may place it.
void svWardrobe::hearTouches(const worn& w) {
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

void svWardrobe::onInvSelect(const std::shared_ptr<invitem>& tile) {
  clearNav();
  const auto& pdat = wornAs(*tile)->pdat;
  if (!pdat || !pdat->free) return inv->highlight(selectedItm);
  select(tile == selectedItm ? nullptr : tile);
}

void svWardrobe::select(const std::shared_ptr<invitem>& tile) {
  selectedItm = tile;
  inv->highlight(tile);
  box->setTarget(tile ? wornAs(*tile)->pdat : nullptr);
  if (tile)
    pgest->enable();
  else
    pgest->disable();
  dimming.cancel();
  dimming = move(*scrim, {.alpha = tile ? B.wardrobeScrimAlpha : 0, .time = 100});
}

/// Fingers that begin close together, as the right mouse button's always do, count as if they were a hand apart: else
/// the least move would double the size.
void svWardrobe::onPinch(const pinchReport& e) {
  constexpr double handWidth = 160;
  if (!selectedItm || !box) {
    pgest->disable();
    return;
  }
  if (e.state == pinchReport::states::pinchdone) {
    return changed([this] {
      box->applyScale();
      box->applyRotation();
    });
  }
  if (e.state == pinchReport::states::pinchstart) pinchedFrom = e.d;
  box->percentScale(std::pow(1 + (e.d - pinchedFrom) / std::max(pinchedFrom, handWidth), 2));
  if (B.enablePinchRotation) box->absRotate(e.drot);
}

/// Clothes change places only with clothes, and stickers with stickers.
bool svWardrobe::pass(const invitem& tile, int step) {
  clearNav();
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

void svWardrobe::askToRemove(const std::shared_ptr<invitem>& tile) {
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
  const auto icon =
      tile->item->getIcon({.parent = dialog->gui, .x = AS::w50, .y = AS::h50 - 20 + AS::screen().top / 2});
  fitInto(*icon, AS::w80, AS::h25, 1);
}

void svWardrobe::removeItem(const invitem& tile) {
  const auto it = wornAs(tile);
  if (it == edititems.end()) return;
  const worn gone = *it;
  playSound("trash1");
  clearNav();
  select({});
  changed([&] {
    if (gone.pdat) egg->applyItem(*gone.item->def, {.remove = true});
    actor->removeProp(gone.pdat);
    putBack(gone.entry);
  });
  const double scrolled = inv->scroll->sui->y;
  layoutEditItems();
  inv->scroll->sui->y = scrolled;
  inv->layout();
}
