// The last heartbeats of the session's egg, while its nursery grows dark; then the offer to bring it back, if there is
// a way.
#include "app/app.h"
#include "app/audio.h"
#include "app/textbox.h"
#include "care/meters/meterhp.h"
#include "data/booking.h"
#include "data/events/places.h"
#include "data/events/records.h"
#include "data/housedata.h"
#include "data/modelegg.h"
#include "data/modelhouse.h"
#include "data/modeluser.h"
#include "egg/tumbkinactor.h"
#include "framework/followwindow.h"
#include "framework/localizer.h"
#include "framework/view.h"
#include "items/coindisplay.h"
#include "screens/farewell/revival.h"
#include "ui/backdrop.h"
#include "ui/popups.h"
#include "ui/scrim.h"

namespace {

class vResurrect : public qvViewBase {
 public:
  explicit vResurrect(const viewArgs& a) : qvViewBase(a), egg(APP->session.egg) {
    makeVeil({.parent = ui, .x = AS::w50, .y = AS::h50}, {.13f, .09f, .26f});
    bg = ui->add<backdrop>({.file = sceneryFile(APP->sessionHouse()->getHouseData().backgrounds.at("nursery")),
                            .whenWide = 1});  // as on the care screen
    meterGlow = ui->add<image>({.file = "art/menus/meter/healthglow.png"});
    actor = getActor(egg);
    actor->x = AS::w50, actor->y = AS::height - 26;
    actor->busy = true;
    actor->setMood("dead").update();
    ui->insert(actor->ui);

    const auto meterhp = make<meterHP>({.at = {.parent = ui, .x = AS::width - 4, .y = AS::height - 4}});
    meterhp->setEgg(egg);
    followWindow(*this, [this, plate = meterhp->bg](const box&) {
      const point middle = plate->contentBounds().centre();
      meterGlow->x = middle.x, meterGlow->y = middle.y;
    });
    APP->audio->loadSound("heartbeat");
    APP->audio->loadSound("resurrect_ending");
  }

  std::optional<std::string> handleABK() override { return ""; }

 protected:
  void onStart() override {
    after(10, [this] { playDeathScene(); });
    startDone();
  }

 private:
  void playDeathScene() {
    APP->audio->play("heartbeat", {.loops = 4});
    APP->hideLoad();
    APP->coind->hide();
    move(*bg, {.alpha = 0, .time = 2000});
    move(*meterGlow, {.alpha = 0, .time = 2000, .ease = ease::sway});
    after(3500, [this] {
      APP->audio->play("resurrect_ending");
      move(*actor->ui, {.alpha = 0, .time = 1500});
    });
    after(6500, [this] { showReviveOffer(); });
  }

  void showReviveOffer() {
    const int potions = APP->session.user->lifePotions;
    const fate due = fateOf(*egg, potions);
    if (due == fate::death) return allowDeath();

    const auto told = [name = escapeMarkup(egg->name)](const char* token) {
      return fill(L(token), {name, name, name});
    };
    const bool free = due == fate::freeRevival;
    openPopup(free ? popups::OkCancel() : popups::UseItem(),
              {.title = L(free ? "TumbkinResurrectionEaster_and_t" : "TumbkinResurrection_and_t"),
               .body = free ? told("TumbkinResurrectionEaster_and_d")
                            : told("TumbkinResurrection_and_d") + "\n" + told("TumbkinResurrection_first_uses"),
               .icon = "art/iap/lifepotion.png",
               .count = free ? "" : N(potions),
               .ok = whileHere([this, free] { reviveEgg(free ? 0 : 1); }),
               .cancel = allowDeath});
  }

  void reviveEgg(int potions) {
    book([&] {
      int& stock = APP->session.user->lifePotions;
      stock = std::max(0, stock - potions);
      restoreLife(*egg);
      post(evtEggResurrected{egg});
      egg->dispatchUpdateEvent();
    });
    APP->loadView("vGame");
  }

  static void allowDeath() { APP->loadView("vDeadEgg", {}, {}, true); }

  const std::shared_ptr<modelEgg> egg;
  std::shared_ptr<tumbkinactor> actor;
  std::shared_ptr<node> bg, meterGlow;
};

const viewEntry vResurrectEntry("vResurrect", makeView<vResurrect>);

}  // namespace
