// The farewell: the ghost of the session's egg floats above its broken shell. With this screen the egg leaves its
// house; unless it was laid to rest, it can come back as a ghost of the haunted house.
#include "app/app.h"
#include "app/tuning.h"
#include "data/booking.h"
#include "data/eggmanager.h"
#include "data/events/screens.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "egg/shinehelpers.h"
#include "egg/tumbkinactor.h"
#include "framework/appsize.h"
#include "framework/localizer.h"
#include "framework/view.h"
#include "items/coindisplay.h"
#include "screens/pagekit.h"
#include "ui/backdrop.h"

namespace {

const std::string deathArt = "art/menus/death/";
constexpr double ghostY = AS::h45 - 10;

class vDeadEgg : public qvViewBase {
 public:
  explicit vDeadEgg(const viewArgs& a) : qvViewBase(a), egg(std::exchange(APP->session.egg, nullptr)) {
    book([this] { takeLeave(); });

    ui->add<backdrop>({.file = deathArt + "bgdeath.png"});
    const auto yolk =
        ui->add<image>({.file = deathArt + "yolk.png", .fine = true, .at = {.x = AS::w50, .scale = 5. / 3}});
    yolk->y = AS::height - .9 * yolk->contentHeight();
    addHalf(tumbkinactor::half::lower, {AS::w50 - 260, AS::height - 120}, 70);
    addHalf(tumbkinactor::half::upper, {AS::w50 + 40, AS::height - 205}, 120);
    ghost = ui->add<sprite>({.file = deathArt + "ghost.png", .at = {.x = AS::w50, .y = ghostY}});
    ghost->play({.name = "float", .frames = {1, 2, 3, 4, 5, 6, 7, 8}, .time = 640});
    addShadowed(*ui, {.text = fill(L("deadEggTitle"), {egg->name}),
                      .size = 62,
                      .mostWide = AS::w90,
                      .offset = 3,
                      .shadow = {.24f, .19f, .47f},
                      .anchor = {.5, 0},
                      .at = {.x = AS::w50, .y = 10}});
    ui->add<button>({.defaultFile = "art/menus/nextarrow.png",
                     .onRelease = [] { APP->loadView("vHouse", {.fromView = "vDeadEgg"}, {}, true); },
                     .at = {.x = AS::width - 105, .y = AS::height - 90, .id = "next"}});
  }

  void update() override {
    qvViewBase::update();
    ghost->y = ghostY + std::sin(++idx * .08) * 30;
  }

 protected:
  void onStart() override {
    APP->AT("deadegg");
    APP->coind->hide();
    APP->hideLoad({}, B.appMinLoadSpinTime);
    startDone();
  }

 private:
  void takeLeave() {
    APP->session.leaveCareRoom();
    if (egg->status != eggstate::buried) {
      egg->status = eggstate::dead;
      APP->manager->addDeadEggToReviveList(egg);
    }
    egg->save();
    if (const auto house = APP->manager->getHouse(egg->house_id)) house->removeEggById(egg->_id, true);
    post(evtEggDied{egg});
    APP->session.user->setShareRequired(true);
  }

  void addHalf(tumbkinactor::half which, point at, double rotation) {
    const auto shell =
        getFreshActor(egg, {.at = {.parent = ui, .x = at.x, .y = at.y, .rotation = rotation, .scale = .5}});
    shell->busy = true;
    shell->setMood("dead").update();
    shell->setDead(which);
    if (shell->shine) shell->shine->visible = false;
  }

  const std::shared_ptr<modelEgg> egg;
  std::shared_ptr<sprite> ghost;
  int idx = 1;
};

const viewEntry vDeadEggEntry("vDeadEgg", makeView<vDeadEgg>);

}  // namespace
