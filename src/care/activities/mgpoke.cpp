// Poking: a tap makes the creature wince, and three in a short while make it angry.
#include "app/app.h"
#include "app/tuning.h"
#include "care/activities/toykit.h"
#include "care/vgame.h"
#include "data/events/activities.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "items/dbmanager.h"

namespace {

constexpr int MAX_POKE_COUNT = 3;
constexpr double MOOD_TIMEOUT = 500, ANGRY_TIMEOUT = 1000, POKE_TIMEOUT = 5000;
constexpr double tapWithin = 25;  // a finger that goes farther tickles or rocks

class mgPoke : public microBase {
 public:
  explicit mgPoke(const activityArgs& a) : microBase(a) {
    actor->ui->onTouch(lasting(), [this](touch& t) {
      feel(t);
      return false;
    });
  }

  void update() override {
    if (menuShows(host)) pokeCount = 0;
  }

  void stop() override {
    run.cancel();
    pokeCount = 0;
  }

 private:
  bool minds() const {
    return enabled() && egg->eggtype != "tutorial" && egg->status != eggstate::sleeping && !host.inMinigame() &&
           !menuShows(host);
  }

  /// A tap counts only when it has not become the double tap that opens the menu.
  void feel(const touch& t) {
    if (t.phase == touch::began) {
      judging = {};
      if (!minds() || !actor->isOver(t.at())) return;
      judging = after(B.navDoubleClickTime, [this, face = winceAt(t.at())] { poke(face); });
    } else if (t.way().length() > tapWithin) {
      judging.cancel();
    }
  }

  std::string winceAt(point at) const {
    if (actor->eyes->le->contentBounds().contains(at)) return "pokeLeft";
    return actor->eyes->re->contentBounds().contains(at) ? "pokeRight" : "pokeGeneral";
  }

  void poke(const std::string& face) {
    if (!minds()) return;
    if (!run.running()) run = after(POKE_TIMEOUT, [this] { stop(); });
    if (++pokeCount == MAX_POKE_COUNT) return anger();
    showFace(*actor, face);
    faceBack(*actor, MOOD_TIMEOUT);
  }

  void anger() {
    stop();
    showFace(*actor, "pokeMax");
    faceBack(*actor, ANGRY_TIMEOUT);
    post(evtEggIrritated{egg});
    if (APP->session.visiting) return;
    const auto pill = APP->items->getById("chillpill");
    egg->adjust(eggstat::mood, pill ? pill->mood / 2 : -250);
  }

  int pokeCount = 0;
  timer run;      // from its first tap
  timer judging;  // of the latest touch
};

const activityEntry mgPokeEntry("mgPoke", makeActivity<mgPoke>);

}  // namespace
