// Everything that can end: who starts a timer, a move or a listener through its own operations owns it, and nothing
// that it started ever runs after `destroy()`.
#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <utility>
#include <vector>
#include "stage/bus.h"
#include "stage/moves.h"
#include "stage/timers.h"

namespace stage {

class life : public std::enable_shared_from_this<life> {
 public:
  life();
  life(const life&) = delete;
  life& operator=(const life&) = delete;
  virtual ~life();

  /// Ends the object: its timers, moves and listeners stop, `onDestroy` runs once. A second call does nothing. The
  /// memory goes when the frame ends, so a handler may destroy its own object and still return.
  void destroy();
  bool destroyed() const { return !span->lasts; }

  timer after(double ms, std::function<void()> f) { return timers().add(span, ms, 1, std::move(f)); }
  /// `times` 0 = until cancelled.
  timer every(double ms, std::function<void()> f, int times = 0) { return timers().add(span, ms, times, std::move(f)); }
  /// Calls `f` on every game frame, in the order in which the calls were asked for.
  timer eachFrame(std::function<void()> f) { return timers().addFrame(span, std::move(f)); }

  moveHandle move(node& n, moveArgs a) { return moves().add(span, n, std::move(a)); }
  /// A value of one's own that runs from `from` to `to`.
  moveHandle tween(tweenArgs a) { return moves().add(span, std::move(a)); }

  /// Hears events of type E on the application's bus for as long as this object lasts.
  template <class E, class F>
  listener hear(F f) {
    return hear<E>(applicationBus(), std::move(f));
  }
  template <class E, class F>
  listener hear(bus& from, F f) {
    return from.add<E>(span, std::move(f));
  }

  /// A callback for others to keep: once this object has ended it does nothing.
  ///   APP->showLoad(whileHere([this] { depart(); }));
  template <class F>
  auto whileHere(F f) const {
    return [ span = lasting(), f = std::move(f) ]<class... A>(A && ... a) requires std::invocable<const F&, A...> {
      if (span->lasts) f(std::forward<A>(a)...);
    };
  }

  /// The span of this object's life, for things that are started for it elsewhere.
  const lifespan& lasting() const { return span; }

 protected:
  virtual void onDestroy() {}

 private:
  lifespan span = std::make_shared<spanOfLife>();
  bool ending = false;
};

/// Keeps something alive until the frame ends.
void keepForThisFrame(std::shared_ptr<void> thing);
/// Releases what ended in this frame. Called by the stage between frames.
void releaseEnded();

namespace detail {
void lastReferenceGone(life* thing);
}

/// Makes an object that may end while one of its own handlers runs. `make<button>({.at = …})` names T's `Args`.
template <class T, class... A>
std::shared_ptr<T> makeFrom(A&&... a) {
  std::shared_ptr<T> made(new T(std::forward<A>(a)...), [](T* t) { detail::lastReferenceGone(t); });
  if constexpr (requires { made->made(); }) made->made();
  return made;
}
template <class T>
std::shared_ptr<T> make(typename T::Args a) {
  return makeFrom<T>(std::move(a));
}
template <class T>
std::shared_ptr<T> make() {
  if constexpr (requires { typename T::Args; })
    return makeFrom<T>(typename T::Args{});
  else
    return makeFrom<T>();
}

}  // namespace stage
