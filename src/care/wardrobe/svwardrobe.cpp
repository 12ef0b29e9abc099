#include "care/wardrobe/svwardrobe.h"
#include "app/app.h"
#include "app/tuning.h"
#include "care/nav/supernav.h"
#include "care/vgame.h"
#include "care/wardrobe/clotheseditor.h"
#include "data/booking.h"
#include "data/dbtypes.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "egg/personalityemblem.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "framework/inspector.h"
#include "items/dbmanager.h"
#include "items/inventory.h"
#include "items/itembase.h"
#include "items/wardrobeinventory.h"
#include "stage/image.h"
#include "stage/stage.h"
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
const inspector::entry wornOffered("worn", drawnClothes);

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
  if (!APP->session.visiting && APP->session.user->playedThrough())
    ui->add<personalityemblem>({.source = egg, .at = {.x = AS::w70 - 13, .y = AS::h10 - 5, .alpha = 0}});
  followWindow(*this, [this](const box&) { fitWindow(); });
  APP->AT("svwardrobe");
}

void svWardrobe::takeOverScreen() {
  actor->x = AS::w70 - 10, actor->y = AS::height - 50;
  host.setFG();
  host.setBG();
  host.hideMeters();
  host.mui->visible = false;
  const int tab = APP->session.inventoryIdx;
  if (host.inv) host.inv->setMenu();
  APP->session.inventoryIdx = tab;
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
  if (editor) host.nav->disable();
}

void svWardrobe::onDestroy() {
  if (editor) {
    editor->destroy();
    showEditing(false);
  }
  if (!actor->destroyed()) actor->clearPreview();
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
  const auto noPinch = [this] {
    if (editor) editor->forgetFingers();
  };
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
  if (editor) editor->update();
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
  if (editor) return;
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
    for (auto& old : result.displaced) putBack(*egg, old->vd);
  });
  showMood("wardrobePlace", 1000);
  if (!put->free) return inv->selectIdx(inv->selectedidx);
  inv->isScrolling = false;
  onEdit();
}

// The edit mode

void svWardrobe::onEdit() {
  if (editor || inv->isScrolling || inv->selected) return;
  playSound("wrenching");
  lastidx = inv->selectedidx;
  inv->smaller();
  showEditing(true);
  editor = make<clothesEditor>({.egg = egg,
                                .actor = actor,
                                .inv = inv,
                                .scrim = scrim,
                                .selected = editselect,
                                .changed = [this](auto& how) { changed(how); },
                                .at = {.parent = ui, .index = ui->indexOf(*inv->ui)}});
}

void svWardrobe::onEditDone() {
  if (!editor) return;
  playSound("yeah1");
  if (editor->hasSelected()) editselect.clear();
  editor->select({});
  std::exchange(editor, nullptr)->destroy();
  showEditing(false);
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
}
