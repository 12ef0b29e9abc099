// A view is one full screen. It is opened by name, so that no screen includes the one that it leads to.
#pragma once
#include <any>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>
#include "framework/sprite.h"

/// What the caller of a screen tells it. `more` is a struct of the screen's own:
///   APP->gotoView("vAdoption", {.more = adoptionWish{.egg = "fire"}});
struct viewArgs {
  std::shared_ptr<group> parent;
  std::string fromView;
  std::any more;

  /// The screen's own struct; as it is by default when the caller says nothing. Throws when it is another's.
  template <class T>
  T as() const {
    return more.has_value() ? std::any_cast<T>(more) : T{};
  }
  /// Whether the caller says anything at all.
  bool silent() const { return fromView.empty() && !more.has_value(); }
};

class qvViewBase : public qvSpriteBase {
 public:
  explicit qvViewBase(const viewArgs& a) : qvSpriteBase(place{.parent = a.parent}), fromView(a.fromView) {}

  enum class states { OFF, START, ON, STOP };
  using enum states;
  states viewState() const { return now; }  // nothing in the game calls it

  std::string name;  // by which it was opened
  const std::string fromView;

  // A call in any other state than the one that it leaves does nothing.
  void start();
  void startDone();
  void stop();
  void stopDone();

  /// What the back key does here: nothing said = the game's own rule; "" = the view has dealt with it.
  virtual std::optional<std::string> handleABK() { return {}; }

 protected:
  /// A view that needs time calls `startDone` or `stopDone` itself when it is ready.
  virtual void onStart() { startDone(); }
  virtual void onStop() { stopDone(); }

 private:
  void setState(states s);
  states now = OFF;
};

struct viewStateChange {
  std::shared_ptr<qvViewBase> target;
  qvViewBase::states old, now;
};

/// All screens by name. A screen enters itself: `const viewEntry vTitleEntry("vTitle", makeView<vTitle>);`
using viewMaker = std::function<std::shared_ptr<qvViewBase>(const viewArgs&)>;
struct viewEntry {
  viewEntry(const std::string& name, viewMaker make);
  const viewMaker before;  // what had the name until now
};
std::shared_ptr<qvViewBase> makeViewNamed(const std::string& name, const viewArgs& a);
bool viewExists(const std::string& name);
template <class T>
std::shared_ptr<qvViewBase> makeView(const viewArgs& a) {
  return makeFrom<T>(a);
}
