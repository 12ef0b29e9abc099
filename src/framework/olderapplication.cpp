#include "framework/olderapplication.h"
#include "framework/appsize.h"
#include "framework/debugbar.h"
#include "framework/lvutil.h"
#include "stage/clock.h"

namespace qvl1000 {

qvApplicationBase::qvApplicationBase(const applicationOptions& o)
    : env(o.env), time(clock::now()), uui(make<group>({.at = {.parent = ui}})), entry(firstViews(o)) {
  logFor(env);
  if (env >= ::qvApplicationBase::ENV_DEV)
    debugBar = make<qvDebugTextBar>({.width = 440, .at = {.parent = ui, .x = AS::width - 450, .y = 5}});
  defaultTransition = usualTransition(o);
  eachFrame([this] { frame(); });
}

void qvApplicationBase::made() {
  qvSpriteBase::made();
  startEntry();
}

void qvApplicationBase::frame() {
  idiff = clock::now() - time;
  fdiff = idiff / 1000;
  time = clock::now();
  if (!gpause) gtime += idiff;
  if (debugBar) debugBar->showFigures(idiff);
  if (transition)
    transition->update();
  else if (currentView)
    currentView->update();
  update();
}

void qvApplicationBase::startEntry() {
  if (state == states::run) return;
  state = states::run;
  if (entry.empty()) throw std::logic_error("No entry point!");
  nextSplash();
}

void qvApplicationBase::nextSplash() {
  if (entry.empty()) return;
  const splashView next = entry.front();
  entry.erase(entry.begin());
  gotoView(next.view, next.args, next.transition);
}

void qvApplicationBase::goBack(const viewArgs& args, const transitionMaker& how) {
  if (history.size() < 2) return printo("PREV(2): no history to go back to...");
  history.pop_back();
  const historyEntry to = history.back();
  gotoView(to.view, args.silent() ? to.args : args, how ? how : to.transition, true);
}

void qvApplicationBase::gotoView(const std::string& view, const viewArgs& args, const transitionMaker& how,
                                 bool noHistory) {
  if (transition) return;
  if (view == "NEXT") return nextSplash();
  if (view == "PREV") return goBack(args, how);
  if (!viewExists(view)) throw std::invalid_argument("There is no view " + view + ".");
  if (!noHistory) history.push_back({view, args, how});
  transitionArgs t{uui, currentView, view, args};
  t.vinargs.parent = uui;
  transition = (how ? how : defaultTransition)(t);
  hear<qvTransitionBase::done>(transition->ui->events(), [this](auto& e) {
    currentView = e.view;
    std::exchange(transition, nullptr)->destroy();
  });
  transition->run();
  if (transition->incoming()) currentView = transition->incoming();
}

void qvApplicationBase::onDestroy() {
  transition.reset();
  currentView.reset();
  history.clear();
  qvSpriteBase::onDestroy();
}

}  // namespace qvl1000
