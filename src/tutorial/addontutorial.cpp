#include "tutorial/addontutorial.h"
#include "app/events.h"
#include "care/vgame.h"
#include "data/eggmanager.h"
#include "data/modelegg.h"
#include "data/modeluser.h"
#include "framework/inspector.h"
#include "places/house/vhouse.h"
#include "places/nhood/vnhood.h"
#include "places/yard/vbackyard.h"
#include "screens/adoption/vadoption.h"
#include "tutorial/hints/hintengine.h"
#include "tutorial/hints/hintrules.h"
#include "tutorial/lessons/progress.h"
#include "tutorial/lessons/tadoption.h"
#include "tutorial/lessons/tgame.h"
#include "tutorial/lessons/thouse.h"
#include "tutorial/lessons/tnhood.h"
#include "tutorial/lessons/tyard.h"

namespace {

std::shared_ptr<tBase> lessonFor(qvViewBase& screen) {
  if (auto* v = dynamic_cast<vNhood*>(&screen)) return makeFrom<tNhood>(*v);
  if (auto* v = dynamic_cast<vHouse*>(&screen)) return makeFrom<tHouse>(*v);
  if (auto* v = dynamic_cast<vAdoption*>(&screen)) return makeFrom<tAdoption>(*v);
  if (auto* v = dynamic_cast<vGame*>(&screen)) return makeFrom<tGame>(*v, APP->env > Application::ENV_BETA);
  return makeFrom<tYard>(dynamic_cast<vBackyard&>(screen));
}

/// Whoever is through by one mark, or has a real egg, is through by all of them: the lessons would empty the house and
/// hatch that egg.
void settleProgress() {
  if (!APP->session.user) return;
  const auto real = [](auto& entry) { return !entry.second->bodydata().tutorial; };
  if (progress::of("tutAll") == "done" || progress::of("gametut") == "done" ||
      std::ranges::any_of(APP->manager->home.eggs, real))
    progress::complete();
}

}  // namespace

addonTutorial::addonTutorial() : hints(makeFrom<hintEngine>(hintRules())) {
  hear<evtViewClosed>(settleProgress);
  offerValues();
}

void addonTutorial::onDestroy() { hints->destroy(); }

bool addonTutorial::firstPlay() const { return APP->session.user && !APP->session.user->playedThrough(); }

void addonTutorial::lead(qvViewBase& screen) {
  const auto made = lessonFor(screen);
  lesson = made;
  made->start();
}

std::shared_ptr<tBase> addonTutorial::running() const {
  const auto it = lesson.lock();
  return it && !it->destroyed() ? it : nullptr;
}

std::string addonTutorial::step() const {
  const auto it = running();
  return it ? it->state() : "";
}

void addonTutorial::clearDialog() {
  if (const auto it = running()) it->closeDialog();
}

void addonTutorial::finished() {
  if (const auto it = running()) it->finished();
}

void addonTutorial::offerValues() {
  inspector::offer("tutorial", [span = lasting(), this]() -> json {
    if (!span->lasts) return {};
    const auto it = running();
    return {{"step", step()}, {"hand", it && it->showsHand()}, {"hint", hints->objects->showing()}};
  });
}
