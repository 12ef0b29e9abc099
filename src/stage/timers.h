// Timers of the stage's one clock.
#pragma once
#include <functional>
#include <memory>
#include <vector>
#include "stage/span.h"

namespace stage {

namespace detail {
struct timing {
  lifespan span;
  double due = 0, interval = 0;
  unsigned long long number = 0;
  int left = 1;  // calls still to come, 0 = without end
  std::function<void()> call;
  bool cancelled = false;
  bool lasts() const { return !cancelled && span->lasts; }
};
}  // namespace detail

class timer {
 public:
  timer() = default;
  explicit timer(std::weak_ptr<detail::timing> t) : it(std::move(t)) {}
  void cancel() {
    if (auto t = it.lock()) t->cancelled = true;
    it.reset();
  }
  bool running() const {
    auto t = it.lock();
    return t && t->lasts();
  }

 private:
  std::weak_ptr<detail::timing> it;
};

/// Timers never fire inside the call that made them; due ones fire in the order of their times, then of their making.
class timerList {
 public:
  timer add(const lifespan& span, double ms, int times, std::function<void()> f);
  timer addFrame(const lifespan& span, std::function<void()> f);
  /// Fires what is due at `now` (milliseconds of the stage's clock).
  void fire(double now);
  void frame();
  void clear();

 private:
  std::vector<std::shared_ptr<detail::timing>> waiting;  // a heap, the next due one in front
  std::vector<std::shared_ptr<detail::timing>> frames;
  unsigned long long made = 0;
};

timerList& timers();

}  // namespace stage
