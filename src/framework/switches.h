// Two switches on which other classes stand, with a hook for each change. An operation returns whether it has changed
// anything.
#pragma once
#include <utility>

/// On until it is turned off.
class qvMIXEnableDisable {
 public:
  virtual ~qvMIXEnableDisable() = default;
  bool enabled() const { return on; }
  bool enable() {
    if (std::exchange(on, true)) return false;
    onEnabled();
    return true;
  }
  bool disable() {
    if (!std::exchange(on, false)) return false;
    onDisabled();
    return true;
  }

 protected:
  virtual void onEnabled() {}
  virtual void onDisabled() {}

 private:
  bool on = true;
};

/// Stands still until it is let go. Nothing in the game uses it.
class qvMIXPauseUnpause {
 public:
  explicit qvMIXPauseUnpause(bool paused = true) : still(paused) {}
  virtual ~qvMIXPauseUnpause() = default;
  bool paused() const { return still; }
  bool pause() {
    if (std::exchange(still, true)) return false;
    onPaused();
    return true;
  }
  bool unpause() {
    if (!std::exchange(still, false)) return false;
    onUnpaused();
    return true;
  }

 protected:
  virtual void onPaused() {}
  virtual void onUnpaused() {}

 private:
  bool still;
};
