// The base of the one application object: the frame loop with its game clock, the views and the way back through them,
// suspending and resuming.
#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>
#include "framework/transition.h"

class qvDebugTextBar;

/// What every screen lets run on each frame.
class updater {
 public:
  virtual ~updater() = default;
  virtual void update() = 0;
};

/// Says how a navigation gets from one view to the next; the default runs both side by side.
using transitionMaker = std::function<std::shared_ptr<qvTransitionBase>(const transitionArgs&)>;

struct splashView {
  std::string view;
  viewArgs args;
  transitionMaker transition;
};

struct applicationOptions {
  int env = 0;
  std::string entry;
  std::vector<splashView> splash;
  bool forceSplash = false;
  bool delaybegin = false;  // the application itself says when the first view opens
  bool hideDebugbar = false;
};

struct historyEntry {
  std::string view;
  viewArgs args;
  transitionMaker transition;
};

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
  std::vector<historyEntry> history;
  std::string lastView;

  /// Opens the first view after a while (milliseconds).
  void begin(double delay = 1);
  void startEntry();

  /// To a view by its name, "NEXT" splash or "PREV"ious view. While a transition still runs, the way goes on after it.
  void gotoView(const std::string& view, const viewArgs& args = {}, const transitionMaker& transition = {},
                bool noHistory = false);
  bool changingView() const { return transition != nullptr; }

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
  /// A navigation when its turn has come. The game's own rules stand on top of it.
  virtual void navigate(const std::string& view, const viewArgs& args, const transitionMaker& transition,
                        bool noHistory);
  virtual void startApp() {}
  virtual void onSuspendApp() {}
  virtual void onResumeApp() {}
  void onDestroy() override;

 private:
  void frame();
  void showFigures();
  void goBack(const viewArgs& args, const transitionMaker& transition);
  void nextSplash();
  void arrived(const std::shared_ptr<qvViewBase>& view);

  std::vector<splashView> entry;
  std::shared_ptr<qvTransitionBase> transition;
  std::deque<std::function<void()>> waiting;  // navigations that began while another ran
  std::vector<std::shared_ptr<updater>> updaters;
  std::shared_ptr<qvDebugTextBar> debugBar;
  std::deque<double> rates;
  bool asleep = false;
};
