#include "items/inventory.h"
#include "app/tuning.h"
#include "data/events/items.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "items/coindisplay.h"
#include "items/iconscroller.h"
#include "items/infopanel.h"
#include "items/itembase.h"
#include "stage/image.h"
#include "stage/shape.h"
#include "stage/stage.h"
#include "ui/sounds.h"
#include "ui/transitions.h"

namespace {

struct tabLook {
  std::string icon;
  double scale;
};

const tabLook& lookOf(const std::string& id) {
  static const std::map<std::string, tabLook> all = {
      {"books", {"bbook", 1.23333}},     {"food", {"bfood", 1.0111}},        {"toys", {"btoys", 1.07647}},
      {"medicine", {"bpotion", .80956}}, {"clothes", {"bclothes", 1.07647}}, {"hygene", {"bhygene", 1.011111}},
      {"sleep", {"btea", 1.05263}}};
  const auto it = all.find(id);
  if (it == all.end()) throw std::invalid_argument("Inventory: cannot find tabdef for \"" + id + "\"");
  return it->second;
}

std::string drawerArt(const std::string& name) { return "art/menus/inventory/" + name + ".png"; }
double closedX() { return -B.invWidth - 16; }

}  // namespace

inventory::inventory(const Args& a) : itemlist(a.at), exclude(a.exclude), frame(panel->add<group>({})) {
  makeScroller({});
  tui = panel->add<group>({});
  followWindow(*this, [this](const box&) { fitWindow(); });
  APP->audio->loadSound("velcro");
  ui->x = x = closedX();
}

void inventory::onDestroy() {
  if (APP) APP->coind->setHouseHide(true).setBankHide(true);
  itemlist::onDestroy();
}

void inventory::fitWindow() {
  const double high = AS::screen().height();
  frame->clear();
  makeRectangle({.width = B.invWidth,
                 .height = high,
                 .look = {.fill = listPaper},
                 .at = {.parent = frame, .x = B.invWidth / 2, .y = high / 2}})
      ->onTouch([](touch&) { return true; });
  const auto rail = [&](const std::string& name, double at) {
    return frame->add<image>(
        {.file = drawerArt(name), .height = high + 10, .at = {.x = at, .y = high / 2, .xScale = 1.25}});
  };
  rail("bgframe1", -5)->anchorX = 0;
  rail("bgframe2", B.invWidth - 5);
  scroll->resize(B.invWidth - 40, high);
  if (outc) catchOutside();
}

void inventory::setMenu(const std::vector<std::string>& ids) {
  if (destroyed()) return;
  const int wasOpen = APP->session.inventoryIdx;
  tui->clear();
  tabs.clear();
  selectedidx = 0;
  close(true, ids.empty(), true);
  for (auto& id : ids) addTab(id);
  if (!ids.empty()) selectIdx(wasOpen);
}

void inventory::addTab(const std::string& id) {
  const tabLook& look = lookOf(id);
  const int index = static_cast<int>(tabs.size()) + 1;
  const auto g = tui->add<group>({.at = {.x = B.invWidth, .y = 90. * index, .id = "tab_" + id}});
  const auto bg = g->add<image>({.file = drawerArt("bgtab"), .at = {.x = -10, .xScale = 1.6, .yScale = 1.428571429}});
  const auto bgh =
      g->add<image>({.file = drawerArt("bgtabh"), .at = {.xScale = 2, .yScale = 1.818181818, .visible = false}});
  bg->anchorX = 0;
  bgh->anchorX = 1;
  bgh->x = bg->boundsInParent().right + 9;
  g->add<image>({.file = drawerArt(look.icon), .at = {.x = 40, .scale = look.scale}});
  g->onTouch([this, index](touch& t) {
    if (t.phase != touch::began || t.again) return true;
    fingers::countOnce(t, B.navDoubleClickTime);
    selectIdx(index);
    return true;
  });
  tabs.push_back({id, g, bg, bgh});
}

void inventory::highlight(int index, bool on) {
  const tab& t = tabs[static_cast<std::size_t>(index - 1)];
  t.bg->visible = !on;
  t.bgh->visible = on;
}

void inventory::selectIdx(int index) {
  if (index < 0 || index > static_cast<int>(tabs.size())) return;
  APP->session.inventoryIdx = index;
  if (selectedidx > 0) {
    highlight(selectedidx, false);
    APP->session.inventoryScrollY.reset();
    post(evtInventoryClosed{tabs[static_cast<std::size_t>(selectedidx - 1)].tid});
  }
  closeInfo();
  if (index == 0 || index > static_cast<int>(tabs.size())) return clearTiles();
  const std::string type = tabs[static_cast<std::size_t>(index - 1)].tid;
  highlight(index, true);
  selectedidx = index;
  open();
  setItems(stockOf(type));
  if (isopen) resume();
  post(evtInventoryOpened{type});
}

void inventory::setItems(const items& all) {
  clearTiles();
  for (auto& item : all)
    if (item->isListed() && !exclude.contains(item->id())) addItem(item);
  layout();
}

void inventory::setData(const std::map<std::string, items>& given) {
  data = given;
  setItems(data.contains("food") ? data.at("food") : items{});
}

std::shared_ptr<invitem> inventory::addItem(const std::shared_ptr<ItemBase>& item, bool leftOut) {
  return addTile({.item = item}, !leftOut);
}

void inventory::remItem(std::shared_ptr<invitem> t) {
  letGo();
  std::erase(list, t);
  std::erase(unlisted, t);
  t->destroy();
}

void inventory::layout(const std::shared_ptr<invitem>& anchor) {
  const double onScreen = anchor ? anchor->y + scroll->sui->y : 0;
  sortTiles();
  const auto places = grid(20, B.invWidth - 20);
  for (std::size_t i = 0; i < list.size(); ++i) {
    list[i]->x = places[i].x, list[i]->y = places[i].y;
    list[i]->update();
  }
  if (anchor) scroll->sui->y = -std::max(0., anchor->y - onScreen);
}

void inventory::openInfo(const std::shared_ptr<invitem>& t) {
  if (!infodisabled) itemlist::openInfo(t);
}

void inventory::onInfoFn(const infoCommand& command) {
  if (command.cmd == infoCommand::close) closeInfo();
  if (command.cmd == infoCommand::layout) layout(command.item ? tile(command.item->id()) : nullptr);
}

void inventory::bought(const std::shared_ptr<invitem>& t) {
  layout(t);
  if (const auto shown = t->cbadge ? t->cbadge : t->icon) transitions::itemPurchased(*shown);
}

bool inventory::carriedOut(point at) {
  if (at.x - panel->x > B.invDragCloseX) close();
  return !isopen;
}

void inventory::open() {
  if (isopen || !ui->visible || APP->session.disabledEgg) return;
  isopen = true;
  catchOutside();
  APP->coind->showHouse({}, false).showBank(false);
  playSound("swoosh2");
  slide(0, B.invMoveTime, statechange::opening, statechange::open);
}

/// A touch that has just missed a tab does nothing.
void inventory::catchOutside() {
  constexpr double besideTabs = 88;
  if (outc) outc->destroy();
  const box all = AS::screen();
  outc = makeTouchArea(all.width() / 2, all.height(),
                       {.parent = ui, .x = all.right - all.width() / 4, .y = all.centre().y, .index = 1});
  outc->onTouch([this](touch& t) {
    if (t.x < AS::w50 + besideTabs) return true;
    if (t.phase == touch::began) close();
    return false;
  });
}

void inventory::close(bool force, bool wide, bool instant) {
  if (destroyed() || (!isopen && !force)) return;
  isopen = false;
  if (!instant) takeAlong();
  selectIdx(0);
  if (!instant) playSound("swoosh3");
  if (outc) std::exchange(outc, nullptr)->destroy();
  APP->coind->setHouseHide(true).hideBank();
  slide(closedX() - (wide ? 20 : 0), instant ? 1 : B.invMoveTime, statechange::closing, statechange::closed);
}

/// The list is empty at once, but what it showed leaves with the drawer.
void inventory::takeAlong() {
  const group& shown = *scroll->sui;
  const auto picture = shown.parent()->add<group>({.at = {.x = shown.x, .y = shown.y}});
  picture->touchable = false;
  for (auto& t : std::exchange(list, {})) picture->insert(t->ui);
  picture->after(B.invMoveTime, [it = picture.get()] { it->destroy(); });
}

void inventory::slide(double to, double ms, statechange::states during, statechange::states then) {
  sliding.cancel();
  sliding = tween({.from = x,
                   .to = to,
                   .time = ms,
                   .ease = ease::outQuad,
                   .step = [this](double now) { ui->x = x = now; },
                   .onComplete = [this, then] { announce(then); }});
  announce(during);
}

void inventory::announce(statechange::states now) {
  if (std::exchange(state, now) != now) ui->postHere(statechange{now, *this});
}

void inventory::hide() {
  close();
  ui->visible = false;
}

void inventory::show() {
  if (!APP->session.disabledEgg) ui->visible = true;
}
