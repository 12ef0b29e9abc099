#include "items/wardrobeinventory.h"
#include <numbers>
#include "app/app.h"
#include "app/tuning.h"
#include "data/events/items.h"
#include "framework/appsize.h"
#include "items/coindisplay.h"
#include "items/iconscroller.h"
#include "items/itembase.h"
#include "stage/image.h"
#include "stage/shape.h"
#include "stage/stage.h"

namespace {

struct tabKind {
  std::string icon, tid;
};

const tabKind& kindOf(const std::string& key) {
  static const std::map<std::string, tabKind> all = {
      {"sticker", {"bsticker", "sticker"}}, {"hat", {"bhats", "hat"}},    {"hair", {"bhair", "hair"}},
      {"onsie", {"bshirt", "onsie"}},       {"eye", {"beye", "eyewear"}}, {"acc", {"bacc", "acc"}}};
  const auto it = all.find(key);
  if (it == all.end()) throw std::invalid_argument("Inventory: cannot find tabdef for \"" + key + "\"");
  return it->second;
}

std::string wardrobeArt(const std::string& name) { return "art/menus/wardrobe/" + name + ".png"; }

double springy(double t) {
  if (t <= 0 || t >= 1) return t;
  return 1 - std::pow(2, -10 * t) * std::sin((t - .0375) * 2 * std::numbers::pi / .3);
}

}  // namespace

wardrobeInventory::wardrobeInventory(const Args& a) : itemlist(a.at), paper(panel->add<group>({})) {
  paper->onTouch([](touch& t) { return t.keep(); });
  makeScroller({0, 30, 0, 30});
  frame = panel->add<group>({});
  tui = panel->add<group>({});
  fitWindow();
  hear<windowResized>([this] {
    fitWindow();
    cull();
  });
}

void wardrobeInventory::onDestroy() {
  if (showsInfo() && APP) APP->coind->setHouseHide(true).setBankHide(true);
  itemlist::onDestroy();
}

void wardrobeInventory::fitWindow() {
  const double high = AS::screen().height();
  frame->clear();
  const auto picture = frame->add<image>({.file = wardrobeArt(issmall ? "bgmenusmall" : "bgmenu"),
                                          .height = high + 8,
                                          .at = {.y = high / 2, .xScale = issmall ? 1.07 : 1.45}});
  picture->anchorX = 0;
  width = picture->boundsInParent().width() - 6;
  paper->clear();
  paper->add<rectangle>(
      {.width = width, .height = high, .look = {.fill = listPaper}, .at = {.x = width / 2, .y = high / 2}});
  scroll->resize(width - 40, high - 60);
}

void wardrobeInventory::reshape(bool small) {
  setMenu();
  selectIdx(0);
  APP->session.inventoryScrollY.reset();
  issmall = small;
  isScrolling = false;
  fitWindow();
}

void wardrobeInventory::setMenu(const std::vector<std::string>& keys) {
  if (destroyed()) return;
  tui->clear();
  tabs.clear();
  selectedidx = 0;
  for (auto& key : keys) addTab(key);
  if (!keys.empty()) selectIdx(APP->session.inventoryIdx);
}

/// A second plate stays behind when the tab comes out, so that it never leaves the frame.
void wardrobeInventory::addTab(const std::string& key) {
  const tabKind& kind = kindOf(key);
  const int index = static_cast<int>(tabs.size()) + 1;
  const auto whole = tui->add<group>({.at = {.x = width, .y = 100. * index - 40, .id = "tab_" + key}});
  const auto slider = whole->add<group>({});
  for (auto& in : {whole, slider})
    in->add<image>({.file = wardrobeArt("bgtab"), .at = {.x = -18, .index = 1}})->anchorX = 0;
  slider->add<image>({.file = wardrobeArt(kind.icon), .at = {.x = 30}});
  whole->onTouch([this, index](touch& t) {
    if (!t.keep()) return false;
    if (t.phase == touch::began) selectIdx(index);
    return true;
  });
  tabs.push_back({kind.tid, slider});
}

void wardrobeInventory::shiftTab(int index, double by) { tabs[static_cast<std::size_t>(index - 1)].slider->x = by; }

void wardrobeInventory::selectIdx(int index) {
  post(clearNav{});
  if (index < 0 || index > static_cast<int>(tabs.size())) return;
  APP->session.inventoryIdx = index;
  if (const int was = std::exchange(selectedidx, index); was > 0) {
    shiftTab(was, 0);
    APP->session.inventoryScrollY.reset();
    post(evtInventoryClosed{tabs[static_cast<std::size_t>(was - 1)].tid});
  }
  if (index == 0) return setItems({});
  const std::string type = tabs[static_cast<std::size_t>(index - 1)].tid;
  shiftTab(index, 30);
  setItems(stockOf(type));
  resume();
  cull();
  post(evtInventoryOpened{type});
}

void wardrobeInventory::setItems(const items& all, bool keepOrder, bool removable) {
  skipsort = keepOrder, removeable = removable;
  closeInfo();
  endReorder();
  clearTiles();
  for (auto& item : all) {
    if (!removable && !item->isListed()) continue;
    const auto t = addTile({.item = item, .smode = issmall, .vmode = true, .hidden = true});
    if (!removable) continue;
    t->showRemove();
    hear<removeTile>(t->ui->events(), [this](auto& e) {
      letGo();
      ui->postHere(e);
    });
  }
  layout();
}

void wardrobeInventory::layout() {
  if (!skipsort) sortTiles();
  const auto places = grid(issmall ? 50 : 38, width - 20);
  for (std::size_t i = 0; i < list.size(); ++i) {
    invitem& t = *list[i];
    const bool moved = t.y != places[i].y;
    t.x = places[i].x, t.y = places[i].y;
    if (!lifted) {
      t.update();
    } else if (moved && list[i] != lifted->tile) {
      moves().cancel(*t.ui);
      move(*t.ui, {.x = t.x, .y = t.y, .scale = 1, .time = 100});
    }
  }
  cull();
}

void wardrobeInventory::cull() {
  const double offset = scroll->sui->y, lowest = AS::screen().height() - 40;
  for (auto& t : list) {
    if (t->top(offset) > lowest || t->bottom(offset) < 0)
      t->hide();
    else
      t->show();
  }
}

void wardrobeInventory::update() {
  const double before = scroll->sui->y;
  itemlist::update();
  if (lifted) followFinger();
  if (lifted || !scroll->stopped || scroll->sui->y != before) cull();
}

void wardrobeInventory::selectItem(const std::shared_ptr<ItemBase>& item) {
  const auto it = std::find_if(list.begin(), list.end(), [&](auto& t) { return t->item == item; });
  if (it != list.end()) openInfo(*it);
}

void wardrobeInventory::highlight(const std::shared_ptr<invitem>& chosen) {
  for (auto& t : list) {
    if (t == chosen)
      t->select();
    else
      t->deselect();
  }
}

void wardrobeInventory::openInfo(const std::shared_ptr<invitem>& t) {
  post(clearNav{});
  if (showsInfo()) return;
  if (issmall) {
    highlight(t);
    return ui->postHere(selectTile{t});
  }
  APP->coind->showHouse({}, false).showBank(false);
  itemlist::openInfo(t);
}

void wardrobeInventory::closeInfo() {
  if (showsInfo()) APP->coind->setHouseHide(true).setBankHide(true);
  itemlist::closeInfo();
}

void wardrobeInventory::bought(const std::shared_ptr<invitem>& t) {
  ui->postHere(newitem{t->item});
  layout();
}

bool wardrobeInventory::mayLift(const invitem& t) const { return issmall || t.item->owns(); }

void wardrobeInventory::onStray() { post(clearNav{}); }

void wardrobeInventory::holding(double ms) {
  if (!removeable) return itemlist::holding(ms);
  if (ms >= B.tapToReorderTime) startReorder();
}

void wardrobeInventory::feel(const touch& t) {
  if (!lifted) {
    itemlist::feel(t);
    isScrolling = !held && t.mine() && (t.phase == touch::began || t.phase == touch::moved);
  } else if (t.id == lifted->finger && t.phase == touch::moved) {
    lifted->fingerY = t.y;
  } else {
    if (t.id == lifted->finger && t.phase == touch::cancelled) {
      lifted->offset = scroll->sui->toLocal({0, lifted->fingerY}).y - lifted->startY;  // back to where it was
    }
    followFinger();
    endReorder();
  }
}

void wardrobeInventory::startReorder() {
  const auto t = held->tile;
  const touch began = held->began;
  letGo();
  scroll->lock();
  lifted = {t, began.id, began.y, scroll->sui->toLocal(began.at()).y - t->y, t->y, list.front()->y, list.back()->y};
  t->nohide = true;
  t->ui->toFront();
  moves().cancel(*t->ui);
  move(*t->ui, {.x = t->x - 16, .scale = 1.3, .time = 350, .ease = springy});
}

void wardrobeInventory::followFinger() {
  constexpr double edge = 120;
  const double finger = lifted->fingerY;
  scroll->vy = B.wardrobeScrollSpeed * ((finger < AS::screen().top + edge) - (finger > AS::height - edge));
  const double wanted = scroll->sui->toLocal({0, finger}).y - lifted->offset;
  const int step = wanted < lifted->tile->y ? -1 : 1;
  do lifted->tile->ui->y = std::min(std::max(wanted, lifted->least), lifted->most);
  while (pass(step));
}

/// True when the order, or how far the tile may go, has changed.
bool wardrobeInventory::pass(int step) {
  const auto here = std::find(list.begin(), list.end(), lifted->tile);
  if (step < 0 ? here == list.begin() : here + 1 == list.end()) return false;
  const invitem &mine = **here, &other = **(here + step);
  constexpr double reach = 56;  // less than half the way between two tiles: who has passed does not turn back at once
  const double line = other.y - step * reach;
  if ((mine.ui->y - line) * step <= 0) return false;
  const auto refused = [this](auto wish) {
    ui->postHere(wish);
    return wish.abort;
  };
  if (step < 0 ? refused(upitem{{*here}}) : refused(downitem{{*here}})) {
    (step < 0 ? lifted->least : lifted->most) = line;
    return true;
  }
  std::iter_swap(here, here + step);
  layout();
  return true;
}

void wardrobeInventory::endReorder() {
  if (!lifted) return;
  invitem& t = *lifted->tile;
  t.nohide = false;
  moves().cancel(*t.ui);
  move(*t.ui, {.x = t.x, .y = t.y, .scale = 1, .time = 90});
  lifted.reset();
  scroll->vy = 0;
  scroll->unlock();
}
