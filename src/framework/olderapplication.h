// The first generation of the application base: no suspending and no updaters, the first view opens at once, and every
// navigation is remembered. Nothing in the game uses it.
#pragma once
#include "framework/application.h"

namespace qvl1000 {

class qvApplicationBase : public qvSpriteBase {
 public:
  using Args = applicationOptions;
  explicit qvApplicationBase(const applicationOptions& o);
  /// Opens the first view, once the object is complete.
  void made();

  const int env;
  enum class states { boot, run } state = states::boot;
  double idiff = 0, fdiff = 0;  // since the last frame: milliseconds, seconds
  double time = 0, gtime = 0;   // of this frame; the game clock
  bool gpause = false;

  const std::shared_ptr<group> uui;  // holds the views
  std::shared_ptr<qvViewBase> currentView;
  std::vector<historyEntry> history;  // the oldest first

  void startEntry();
  /// To a view by its name, "NEXT" or "PREV". What is asked for during a change is not heard.
  void gotoView(const std::string& view, const viewArgs& args = {}, const transitionMaker& how = {},
                bool noHistory = false);

  void pauseGame() { gpause = true; }
  void unpauseGame() { gpause = false; }
  void resetGTimer() { gtime = 1; }

 protected:
  void onDestroy() override;

 private:
  void frame();
  void nextSplash();
  void goBack(const viewArgs& args, const transitionMaker& how);

  std::vector<splashView> entry;
  transitionMaker defaultTransition;
  std::shared_ptr<qvTransitionBase> transition;
  std::shared_ptr<qvDebugTextBar> debugBar;
};

}  // namespace qvl1000
