// The care screen for scripted plays: the short way to it, and what they may look at there.
#include "app/app.h"
#include "care/nav/supernav.h"
#include "care/vgame.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "egg/tumbkinactor.h"
#include "framework/inspector.h"

namespace {

std::shared_ptr<vGame> careScreen() { return APP ? std::dynamic_pointer_cast<vGame>(APP->currentView) : nullptr; }

json values() {
  const auto view = careScreen();
  if (!view) return {};
  return {{"room", view->curroom},
          {"activity", view->mg ? view->mg->name : ""},
          {"mood", view->actor->getMood()},
          {"busy", view->actor->busy},
          {"idle", view->actor->idleBehavior},
          {"menu", !view->nav            ? "none"
                   : view->nav->isOpen() ? "open"
                                         : "closed"},
          {"drawer", view->inv != nullptr},
          {"particles", view->gamelayer->members().size() - 1}};
}

/// `set care.egg 1` opens the screen for the first of `eggs`; `set care.room bathroom` changes the room at once.
void change(const inspector::path& what, const json& value) {
  if (what == inspector::path{"egg"}) {
    const auto egg = APP->manager->getEgg(inspector::get("eggs." + value.dump() + "._id").get<std::string>());
    APP->session.egg = egg;
    APP->session.house = APP->manager->getHouseByEgg(*egg);
    APP->gotoView("vGame");
  } else if (what == inspector::path{"room"} && careScreen() && roomExists(value.get<std::string>())) {
    careScreen()->gotoRoom(value.get<std::string>(), {.immediate = true});
  } else {
    throw std::runtime_error("the care screen can't do that");
  }
}

const inspector::entry careOffered("care", values, change);

}  // namespace
