// The base of the one application object: the frame loop with its game clock, the views and the way back through them,
// suspending and resuming.
#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>
#include "framework/history.h"

class qvDebugTextBar;

/// What every screen lets run on each frame.
class updater {
 public:
  virtual ~updater() = default;
  virtual void update() = 0;
};

struct splashView {
  std::string view;
  viewArgs args;
  transitionMaker transition;
};

struct applicationOptions {
  int env = 0;
  std::string entry;
  std::vector<splashView> splash;
  viewHistory::kinship kinship;
  transitionMaker defaultTransition;  // where a navigation names none; else both views run side by side
  bool forceSplash = false;
  bool delaybegin = false;  // the application itself says when the first view opens
  bool hideDebugbar = false;
};
/// The first views in their order: splashes, which developers don't get to see, and the entry.
std::vector<splashView> firstViews(const applicationOptions& o);
/// How it gets from one view to the next where a navigation doesn't say.
transitionMaker usualTransition(const applicationOptions& o);
/// The more of a developer's environment it is, the more is logged.
void logFor(int env);

class qvApplicationBase : public qvSpriteBase {
 public:
  enum environment { ENV_PROD, ENV_BETA, ENV_DEV, ENV_DEBUG, ENV_MAX = ENV_DEBUG };

  explicit qvApplicationBase(const applicationOptions& options);

  const int env;
  enum class states { boot, run } state = states::boot;
  double idiff = 0, fdiff = 0;  // since the last frame: milliseconds, seconds
  double time = 0;              // of this frame, milliseconds since the start
  double gtime = 0;             // the game clock: stands still while the game is paused
  bool gpause = false;

  std::shared_ptr<group> uui;  // holds the views
  std::shared_ptr<qvViewBase> currentView;
  viewHistory history;

  /// Opens the first view after a while (milliseconds).
  void begin(double delay = 1);
  void startEntry();

  /// Opens a view by its name, the "NEXT" splash or the "PREV"ious view. One navigation runs at a time: any that is
  /// asked for meanwhile comes after it.
  void gotoView(const std::string& view, const viewArgs& args = {}, const transitionMaker& transition = {},
                bool noHistory = false);
  bool changingView() const { return navigating || transition; }

  /// Registered objects are updated after the view on each frame, in the order in which they came.
  bool addUpdater(const std::shared_ptr<updater>& u);
  void removeUpdater(const std::shared_ptr<updater>& u);

  void pauseGame() { gpause = true; }
  void unpauseGame();
  void resetGTimer() { gtime = 1; }

  void suspendApp();
  void resumeApp();
  bool suspended() const { return asleep; }

  void addDebugBar();
  void removeDebugBar();
  void toggleDebugBar();

 protected:
  // What a game adds to a navigation, in the order of the calls.
  /// Says which view a wish leads to, at the moment when it is opened; "" = none.
  virtual std::string destination(const std::string& wish) { return wish; }
  virtual void onLeaving(bool /*back*/) {}
  virtual void onOpened() {}
  /// Called instead of the two above when there is no such view, or none to go back to.
  virtual void onNoWay() {}

  virtual void startApp() {}
  virtual void onSuspendApp() {}
  virtual void onResumeApp() {}
  void onDestroy() override;

 private:
  void frame();
  void takeWaitingWays();
  void navigate(historyEntry way);
  std::optional<historyEntry> enter(const historyEntry& way);
  std::optional<historyEntry> nextSplash();
  void onTransitionDone(const std::shared_ptr<qvViewBase>& view);

  std::vector<splashView> entry;
  transitionMaker defaultTransition;
  std::shared_ptr<qvTransitionBase> transition;
  std::deque<historyEntry> waiting;  // navigations whose turn has not come
  bool navigating = false;
  std::vector<std::shared_ptr<updater>> updaters;
  std::shared_ptr<qvDebugTextBar> debugBar;
  bool asleep = false;
};
