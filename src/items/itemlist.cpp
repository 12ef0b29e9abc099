#include "items/itemlist.h"
#include "app/tuning.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "items/dbmanager.h"
#include "items/iconscroller.h"
#include "items/invtapper.h"
#include "items/itembase.h"
#include "items/iteminfo.h"
#include "stage/clock.h"
#include "stage/stage.h"
#include "ui/sounds.h"

namespace {

constexpr int velcroChannel = 13;
using tiles = std::vector<std::shared_ptr<invitem>>;

/// Sheet by sheet; an item without one stands before the first whose id is greater.
void sortBySheets(tiles::iterator from, tiles::iterator to) {
  std::sort(from, to, [](auto& a, auto& b) {
    return std::tie(a->item->def->sheet, a->item->id()) < std::tie(b->item->def->sheet, b->item->id());
  });
  auto sorted = std::find_if(from, to, [](auto& t) { return !t->item->def->sheet.empty(); });
  while (sorted != from) {
    const auto loose = sorted - 1;
    std::rotate(loose, sorted, std::find_if(sorted, to, [&](auto& t) { return t->item->id() > (*loose)->item->id(); }));
    sorted = loose;
  }
}

}  // namespace

itemlist::itemlist(const place& at)
    : qvSpriteBase(at), panel(ui->add<group>({})), ring(make<InvTapper>({.at = {.parent = ui}})) {
  followWindow(*this, [this](const box& window) { panel->x = window.left, panel->y = window.top; });
}

void itemlist::onDestroy() {
  letGo();
  if (selected) selected->destroy();
  if (info) info->destroy();
  qvSpriteBase::onDestroy();
}

void itemlist::makeScroller(const box& area) {
  scroll = make<iconscroller>({.width = area.width(),
                               .height = area.height(),
                               .toppad = 4,
                               .bottompad = 30,
                               .at = {.parent = panel, .x = area.left, .y = area.top}});
  hear<moving>(scroll->ui->events(), [this] {
    letGo();
    onStray();
  });
  scroll->ui->onTouch(lasting(), [this](touch& t) {
    feel(t);
    return true;
  });
}

itemlist::items itemlist::stockOf(const std::string& type) {
  return APP->items->getByNames({type}, APP->session.house);
}

std::shared_ptr<invitem> itemlist::addTile(invitem::Args a, bool listed) {
  a.at = {.parent = scroll->sui, .id = a.item->id()};
  return (listed ? list : unlisted).emplace_back(make<invitem>(std::move(a)));
}

void itemlist::clearTiles() {
  letGo();
  source.reset();
  for (auto& t : std::exchange(list, {})) t->destroy();
  for (auto& t : std::exchange(unlisted, {})) t->destroy();
  scroll->reset();
}

std::shared_ptr<invitem> itemlist::tile(const std::string& id) const {
  for (const tiles* some : {&list, &unlisted})
    for (auto& t : *some)
      if (t->item->id() == id) return t;
  return nullptr;
}

std::shared_ptr<invitem> itemlist::tileAt(point p) const {
  for (const tiles* some : {&unlisted, &list})
    for (auto& t : *some)
      if (box{0, 0, invitem::dw, invitem::dh}.contains(t->ui->toLocal(p))) return t;
  return nullptr;
}

void itemlist::refresh() {
  for (auto& t : list) t->refresh();
}

void itemlist::sortTiles() {
  const auto offers = std::partition(list.begin(), list.end(), [](auto& t) { return t->item->owns(); });
  sortBySheets(list.begin(), offers);
  sortBySheets(offers, list.end());
}

std::vector<point> itemlist::grid(double left, double right) const {
  std::vector<point> places;
  point at{left, 20};
  double above = 0;
  for (auto& t : list) {
    if (at.x + invitem::dw >= right) at = {left, at.y + above + B.invItemVPad};
    places.push_back(at);
    at.x += invitem::dw + B.invItemHPad;
    above = t->fullHeight();
  }
  return places;
}

void itemlist::resume() {
  const auto& was = APP->session;
  if (was.inventoryScrollY) scroll->sui->y = *was.inventoryScrollY;
  if (const auto t = tile(was.inventoryInfo)) openInfo(t);
}

bool itemlist::showsInfo() const { return info && !info->destroyed(); }

void itemlist::openInfo(const std::shared_ptr<invitem>& t) {
  if (showsInfo()) return;
  info = make<iteminfo>({.item = t->item,
                         .coin =
                             [this, t] {
                               t->refresh();
                               closeInfo();
                               if (!t->destroyed()) bought(t);
                             },
                         .cancel =
                             [this, t] {
                               t->refresh();
                               closeInfo();
                             },
                         .stands = besideCoins});
  t->removeNewBadge();
  APP->session.inventoryInfo = t->item->id();
}

void itemlist::closeInfo() {
  if (!info) return;
  std::exchange(info, nullptr)->destroy();
  APP->session.inventoryInfo.clear();
}

void itemlist::update() {
  qvSpriteBase::update();
  scroll->update();
  if (!list.empty()) APP->session.inventoryScrollY = scroll->sui->y;
  if (held && held->lifts) holding(APP->gtime - held->since);
}

bool itemlist::mayLift(const invitem& t) const { return t.item->owns(); }

void itemlist::feel(const touch& t) {
  if (t.phase == touch::began) {
    letGo();
    setFocus(scroll->ui, t.id);
    if (const auto touched = tileAt(t.at()); touched && !selected)
      held = {touched, t, APP->gtime - (stage::clock::now() - t.time), mayLift(*touched)};
    return;
  }
  if (!held || held->began.id != t.id) return;
  if (t.phase == touch::moved) {
    if (!held->lifts || (t.at() - held->began.at()).length() <= B.invSelectMaxDist) return;
    letGo();
    return onStray();
  }
  const auto touched = held->tile;
  letGo();
  if (t.phase != touch::ended || tileAt(t.at()) != touched) return;
  fingers::countOnce(t, B.BUTTON_DELAY_TIME);
  openInfo(touched);
}

void itemlist::holding(double ms) {
  if (ms <= B.invSelectDelayTime) return;
  const point at = ui->toLocal(held->began.at());
  ring->x = at.x, ring->y = at.y;
  ring->update();
  if (ring->done()) return pickUp();
  if (!APP->audio->isChannelPlaying(velcroChannel)) APP->audio->play("velcro", {.channel = velcroChannel});
}

void itemlist::letGo() {
  if (held && held->lifts) stillRing();
  held.reset();
}

void itemlist::stillRing() {
  ring->clear();
  if (APP && APP->audio) APP->audio->stop(velcroChannel);
}

void itemlist::pickUp() {
  const touch began = held->began;
  source = held->tile;
  letGo();
  playSound("cork");
  source->select();
  announced = false;
  selected = source->clone(began.at());
  selected->ui->onTouch(lasting(), [this, finger = began.id](touch& t) {
    if (t.id != finger) return false;
    if (t.phase == touch::moved)
      carry(t);
    else
      endDrag(t);
    return true;
  });
  setFocus(selected->ui, began.id);
}

void itemlist::carry(const touch& t) {
  const auto copy = selected;
  if (!copy) return;
  copy->x = t.x, copy->y = t.y;
  copy->update();
  if (!carriedOut(t.at()) || selected != copy) return;
  ui->postHere(drag{.item = copy, .ev = t, .started = !std::exchange(announced, true), .bitem = source});
}

void itemlist::endDrag(const std::optional<touch>& t) {
  const auto copy = std::exchange(selected, nullptr);
  if (!copy) return;
  const auto from = std::exchange(source, nullptr);
  if (from) from->deselect();
  if (t && t->phase == touch::cancelled) {
    ui->postHere(dragCancelled{copy});
  } else {
    ui->postHere(dropped{copy, t, from});
    ui->postHere(drag{.item = copy, .ev = t, .ended = true, .bitem = from});
  }
  copy->destroy();
}
