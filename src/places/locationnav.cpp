#include "places/locationnav.h"
#include "app/app.h"
#include "app/wheelorder.h"
#include "framework/appsize.h"
#include "framework/followwindow.h"
#include "places/navhelpers.h"
#include "stage/stage.h"
#include "ui/button.h"

namespace {

using wheelOrder::castle, wheelOrder::standard, wheelOrder::haunted, wheelOrder::station;
enum class look { shown, dimmed, hidden };

bool in(const char* view) { return APP->history.newest() == view; }

look home(int house) {
  const int chosen = APP->session.houseidx;
  if (chosen == house) return in("vHouse") ? look::dimmed : look::shown;
  return house == standard && chosen == station && !in("vHouse") ? look::dimmed : look::hidden;
}

look backyard() {
  const int chosen = APP->session.houseidx;
  if (in("vBackyard") || chosen == station) return look::dimmed;
  return chosen >= castle && chosen <= haunted ? look::shown : look::hidden;
}

look shownIf(bool so) { return so ? look::shown : look::hidden; }

radialChild entry(const std::string& id, const std::string& groupid, const std::string& picture, int frame,
                  std::function<look()> rule, std::function<void()> go) {
  return {.id = id,
          .groupid = groupid,
          .imagesheet = "art/menus/btn_LocNav_" + picture + ".png",
          .first = frame,
          .second = frame,
          .onActivate = std::move(go),
          .onOpen = [rule = std::move(rule)](radialItem& i) {
            const look now = rule();
            i.setEnabled(now == look::shown);
            i.targetalpha = now == look::shown ? 1 : now == look::dimmed ? .5 : 0;
          }};
}

std::function<void()> into(const char* view) {
  return [view] {
    if (const auto house = APP->session.house) gotoHouse(house, view);
  };
}

void toNeighbourhood() {
  APP->showLoad([] {
    APP->session.leaveCareRoom();
    APP->gotoView("vNhood");
  });
}

std::string homeToggle() {
  const int chosen = APP->session.houseidx;
  return std::string("art/menus/btn_LocNav_home") + (chosen == castle    ? "_castle.png"
                                                     : chosen == haunted ? "_hauntedhouse.png"
                                                                         : ".png");
}

}  // namespace

radialMenuDefinition locationnav() {
  const auto house = [](const std::string& id, const std::string& picture, int which) {
    return entry(
        id, "homes", picture, 2, [which] { return home(which); }, into("vHouse"));
  };
  const auto train = [](const std::string& id, const std::string& picture, bool visiting) {
    return entry(
        id, "wyndholms", picture, 1, [visiting] { return shownIf(APP->session.visiting == visiting); }, takeTrain);
  };
  const auto nhood = [] { return in("vNhood") ? look::dimmed : look::shown; };
  return {.startAngle = -10,
          .endAngle = 100,
          .radius = 150,
          .children = {house("home", "home_small", standard), house("homeCastle", "home_castle_small", castle),
                       house("homeHauntedHouse", "home_hauntedhouse_small", haunted),
                       entry("nhood", "nhoods", "neighborhood_small", 2, nhood, toNeighbourhood),
                       entry("byard", "byards", "backyard_small", 2, backyard, into("vBackyard")),
                       train("wyndholm", "wyndholm_small", false), train("wyndholmExit", "wyndholm_small_exit", true)}};
}

placeMenu::placeMenu(const Args& a) : group({.at = a.at}) {
  radial = add<radialmenu>({.menu = locationnav()});
  const auto toggle = [this] {
    if (radial->state() == radialmenu::closed)
      radial->open();
    else if (radial->state() == radialmenu::opened)
      radial->close();
  };
  button = add<::button>(
      {.defaultFile = a.toggle.empty() ? homeToggle() : a.toggle, .onRelease = toggle, .at = {.id = "places"}});
  followWindow(*this, [this](const box& window) {
    x = window.left + 10 + button->width() / 2;
    y = window.bottom - 10 - button->height() / 2;
  });
}

bool placeMenu::closeIfOpen() {
  if (radial->state() == radialmenu::closed) return false;
  radial->close();
  return true;
}
