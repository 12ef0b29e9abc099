/*
 * Pays for a round and borrows parts of the care screen while the dialog stands. `createResults`
 * leaves the keys invisible and untouchable, and `stopAnim` fades them in, so without that call
 * there is no key to press. What `lend` moves is noted with its old parent and index, from which
 * `onDestroy` puts it back.
 */
#include "minigames/dialogresults.h"
#include "app/app.h"
#include "care/vgame.h"
#include "framework/followwindow.h"
#include "items/coindisplay.h"
#include "ui/button.h"

dialogResults::dialogResults(const Args& a)
    : dialogBase({.callback = a.callback}), coinAmount(a.coinAmount), host(a.host.self<vGame>()) {}

void dialogResults::createResults() {
  rui = gui->add<group>({});
  createButtons({"exitminigame", "playagain"});
  bui->alpha = 0;
  bui->touchable = false;
}

void dialogResults::lend(const std::shared_ptr<group>& what, group& to) {
  // Parent and index are read before the insert, which changes them.
  group& home = *what->parent();
  loans.push_back({what, std::static_pointer_cast<group>(home.self()), home.indexOf(*what)});
  to.insert(what);
}

void dialogResults::borrowCameraAndCounter() {
  const auto corners = gui->add<group>({});
  followWindow(*this, [this, corners](const box&) { corners->y = -y; });  // both keep their places on screen
  const auto view = host.lock();
  if (view) view->gamelayer->flyIn(corners->add<group>({}));
  lend(APP->coind->ui, *corners);
  if (!view || !view->screenCapButton) return;
  corners->insert(view->screenCapButton);
  view->screenCapButton->setEnabled(true);
  view->showCamera();
}

void dialogResults::stopAnim() {
  if (std::exchange(rewarded, true)) return;
  if (const auto view = host.lock()) view->rewardCoin(coinAmount, true);
  // The keys take touches only when the fade is over, 800 ms after the call.
  move(*bui, {.alpha = 1, .time = 300, .delay = 500, .onComplete = [this] { bui->touchable = true; }});
}

void dialogResults::onDestroy() {
  for (auto& lent : std::exchange(loans, {})) lent.home->insert(lent.what, lent.index);
  const auto view = host.lock();
  if (view) view->gamelayer->flyIn({});
  // A camera key that has meanwhile moved out of this dialog is left where it is.
  if (view && view->screenCapButton && view->screenCapButton->isIn(*gui)) {
    view->camui->insert(view->screenCapButton);
    view->hideCamera();
  }
  dialogBase::onDestroy();
}
