#include "framework/application.h"
#include "framework/debugbar.h"
#include "framework/log.h"
#include "stage/clock.h"
#include "stage/report.h"
#include "stage/stage.h"

void logFor(int env) {
  switch (env) {
    case qvApplicationBase::ENV_PROD: Log::debugLevel = logLevel::error; break;
    case qvApplicationBase::ENV_BETA: Log::debugLevel = logLevel::warn; break;
    case qvApplicationBase::ENV_DEV: Log::debugLevel = logLevel::info; break;
    case qvApplicationBase::ENV_DEBUG: Log::debugLevel = logLevel::debug; break;
    default: break;
  }
}

std::vector<splashView> firstViews(const applicationOptions& o) {
  std::vector<splashView> all;
  if (o.env <= qvApplicationBase::ENV_BETA || o.forceSplash) all = o.splash;
  if (!o.entry.empty()) all.push_back({o.entry, {}});
  return all;
}

static void noteSystemEvent(const char* type) { Log::debug("> System event: system, {}", type); }

transitionMaker usualTransition(const applicationOptions& o) {
  Log::debug("Default transition: {}", o.defaultTransition ? "the application's own" : "qvTransitionBase");
  if (o.defaultTransition) return o.defaultTransition;
  return [](const transitionArgs& t) { return make<qvTransitionBase>(t); };
}

qvApplicationBase::qvApplicationBase(const applicationOptions& o)
    : env(o.env), history(o.kinship), entry(firstViews(o)) {
  logFor(env);
  uui = make<group>({.at = {.parent = ui}});
  if (env >= ENV_DEV && !o.hideDebugbar) addDebugBar();
  defaultTransition = usualTransition(o);

  hear<applicationStart>([this] {
    noteSystemEvent("applicationStart");
    time = clock::now();
    eachFrame([this] { frame(); });
    startApp();
  });
  hear<applicationSuspend>([this] {
    noteSystemEvent("applicationSuspend");
    suspendApp();
  });
  hear<applicationResume>([this] {
    noteSystemEvent("applicationResume");
    resumeApp();
  });
  hear<applicationExit>([this] {
    noteSystemEvent("applicationExit");
    destroy();
  });
  if (!o.delaybegin) begin();
}

void qvApplicationBase::frame() {
  if (asleep) return;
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
  for (std::size_t i = 0; i < updaters.size(); ++i)
    if (const auto u = updaters[i]) u->update();
  std::erase(updaters, nullptr);
}

void qvApplicationBase::suspendApp() {
  if (asleep) return;
  asleep = true;
  pauseGame();
  onSuspendApp();
}

void qvApplicationBase::resumeApp() {
  if (!asleep) return;
  asleep = false;
  unpauseGame();
  onResumeApp();
}

void qvApplicationBase::unpauseGame() {
  time = clock::now();
  gpause = false;
}

void qvApplicationBase::begin(double delay) {
  after(delay, [this] { startEntry(); });
}

void qvApplicationBase::startEntry() {
  if (state == states::run) return;
  state = states::run;
  if (entry.empty()) throw std::logic_error("No entry point!");
  gotoView("NEXT");
}

void qvApplicationBase::gotoView(const std::string& view, const viewArgs& args, const transitionMaker& how,
                                 bool noHistory) {
  waiting.push_back({view, args, how, noHistory});
  takeWaitingWays();
}

void qvApplicationBase::takeWaitingWays() {
  while (!waiting.empty() && !changingView()) {
    historyEntry way = std::move(waiting.front());
    waiting.pop_front();
    navigating = true;
    navigate(std::move(way));
    navigating = false;
  }
}

/// Notes a way in the history and answers the view to which it leads.
std::optional<historyEntry> qvApplicationBase::enter(const historyEntry& way) {
  if (way.view == "PREV") {
    auto to = history.goBack();
    if (!to) report("PREV(2): no history to go back to...");
    if (to && !way.args.silent()) to->args = way.args;
    if (to && way.transition) to->transition = way.transition;
    return to;
  }
  if (way.view == "NEXT") return nextSplash();
  if (!viewExists(way.view)) {
    report("There is no view " + way.view + ".");
    return {};
  }
  history.enter(way);
  return way;
}

std::optional<historyEntry> qvApplicationBase::nextSplash() {
  if (entry.empty()) return {};
  const splashView next = entry.front();
  entry.erase(entry.begin());
  return enter({next.view, next.args, next.transition});
}

void qvApplicationBase::navigate(historyEntry way) {
  way.view = destination(way.view);
  if (way.view.empty()) return;
  auto to = enter(way);
  if (!to) return onNoWay();

  onLeaving(way.view == "PREV");
  to->args.parent = uui;
  const transitionArgs t{uui, currentView, to->view, to->args};
  transition = (to->transition ? to->transition : defaultTransition)(t);
  hear<qvTransitionBase::done>(transition->ui->events(), [this](auto& e) { onTransitionDone(e.view); });
  transition->run();
  if (transition->incoming()) currentView = transition->incoming();
  onOpened();
}

void qvApplicationBase::onTransitionDone(const std::shared_ptr<qvViewBase>& view) {
  currentView = view;
  std::exchange(transition, nullptr)->destroy();
  takeWaitingWays();
}

bool qvApplicationBase::addUpdater(const std::shared_ptr<updater>& u) {
  if (std::find(updaters.begin(), updaters.end(), u) != updaters.end()) return false;
  updaters.push_back(u);
  return true;
}

/// Leaves an empty place, for an updater may take itself or another out while they are called.
void qvApplicationBase::removeUpdater(const std::shared_ptr<updater>& u) {
  const auto it = u ? std::find(updaters.begin(), updaters.end(), u) : updaters.end();
  if (it != updaters.end()) it->reset();
}

void qvApplicationBase::addDebugBar() {
  if (!debugBar) debugBar = make<qvDebugTextBar>({.width = 440, .at = {.x = screen::width - 450, .y = 5}});
}

void qvApplicationBase::removeDebugBar() {
  if (debugBar) std::exchange(debugBar, nullptr)->destroy();
}

void qvApplicationBase::toggleDebugBar() {
  if (debugBar)
    removeDebugBar();
  else
    addDebugBar();
}

void qvApplicationBase::onDestroy() {
  removeDebugBar();
  waiting.clear();
  transition.reset();
  currentView.reset();
  updaters.clear();
  history = viewHistory();
  qvSpriteBase::onDestroy();
}
