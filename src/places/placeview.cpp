#include "places/placeview.h"
#include "app/app.h"
#include "badges/achievementspanel.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "framework/inspector.h"
#include "items/coindisplay.h"
#include "places/locationnav.h"
#include "screens/shelfmenu.h"
#include "stage/stage.h"

placeView::placeView(const viewArgs& a)
    : qvViewBase(a), house(APP->sessionHouse()), defaultHouse(APP->session.user->defaultHouse) {}

void placeView::addMenus(const std::string& toggle) {
  hear<windowResized>([this] {
    if (!achievements) return;
    const auto page = achievements->page();
    const double scrolled = achievements->scrolledTo();
    std::exchange(achievements, nullptr)->destroy();
    updateAchievementPanel();
    if (page && achievements) achievements->openAtOnce(*page, scrolled);
  });
  locationnav = ui->add<placeMenu>({.toggle = toggle});
  if (!APP->session.visiting) shelf = ui->add<shelfmenu>({});
}

/// It stands behind the menus.
void placeView::updateAchievementPanel() {
  const auto& session = APP->session;
  const bool wanted =
      locationnav && !session.visiting && !session.intutorial && (achievements || session.user->playedThrough());
  if (wanted && !achievements) addAchievementPanel();
  if (achievements) achievements->visible = wanted;
}

/// The coin counter would cover its banner.
void placeView::addAchievementPanel() {
  achievements = ui->add<achievementspanel>({.at = {.index = ui->indexOf(*locationnav)}});
  hear<achievementspanel::statechange>(achievements->events(), [this](auto& e) {
    if (e.state == achievementspanel::states::opening) APP->coind->disableHouse().hideBank();
    if (e.state == achievementspanel::states::closing) showHouseCoins();
  });
}

bool placeView::closeMenus() {
  if (shelf && shelf->closeIfOpen()) return true;
  return locationnav && locationnav->closeIfOpen();
}

void placeView::showHouseCoins() { APP->coind->enableHouse(house, house->coins).showHouse({}, true).setBankHide(true); }

void placeView::update() {
  qvViewBase::update();
  updateAchievementPanel();
  const std::string& home = APP->session.user->defaultHouse;
  if (shelf && home != defaultHouse) {
    defaultHouse = home;
    shelf->refresh();
  }
}

void placeView::offer(const std::string& as, std::function<nlohmann::json()> values) {
  inspector::offer(as, [span = lasting(), values = std::move(values)] { return span->lasts ? values() : json(); });
}
