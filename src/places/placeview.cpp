#include "places/placeview.h"
#include "app/app.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/inspector.h"
#include "items/coindisplay.h"
#include "places/locationnav.h"
#include "screens/shelfmenu.h"

placeView::placeView(const viewArgs& a)
    : qvViewBase(a), house(APP->sessionHouse()), defaultHouse(APP->session.user->defaultHouse) {}

void placeView::addMenus(const std::string& toggle) {
  // To come, behind the menus: the achievement panel at the upper right, hidden while visiting and in the tutorial.
  locationnav = ui->add<placeMenu>({.toggle = toggle});
  if (!APP->session.visiting) shelf = ui->add<shelfmenu>({});
}

bool placeView::closeMenus() {
  if (shelf && shelf->closeIfOpen()) return true;
  if (!locationnav || locationnav->radial->state() == radialmenu::closed) return false;
  locationnav->radial->close();
  return true;
}

void placeView::showHouseCoins() { APP->coind->enableHouse(house, house->coins).showHouse({}, true).setBankHide(true); }

void placeView::update() {
  qvViewBase::update();
  const std::string& home = APP->session.user->defaultHouse;
  if (shelf && home != defaultHouse) {
    defaultHouse = home;
    shelf->refresh();
  }
}

void placeView::offer(const std::string& as, std::function<nlohmann::json()> values) {
  inspector::offer(as, [span = lasting(), values = std::move(values)] { return span->lasts ? values() : json(); });
}
