#include "stage/timers.h"
#include <algorithm>
#include "stage/clock.h"

namespace stage {

namespace {
bool later(const std::shared_ptr<detail::timing>& a, const std::shared_ptr<detail::timing>& b) {
  return a->due != b->due ? a->due > b->due : a->number > b->number;
}
}  // namespace

timer timerList::add(const lifespan& span, double ms, int times, std::function<void()> f) {
  auto t = std::make_shared<detail::timing>();
  t->span = span;
  t->interval = std::max(ms, 1.0);
  t->due = clock::now() + t->interval;
  t->left = times;
  t->number = ++made;
  t->call = std::move(f);
  waiting.push_back(t);
  std::push_heap(waiting.begin(), waiting.end(), later);
  return timer(t);
}

timer timerList::addFrame(const lifespan& span, std::function<void()> f) {
  auto t = std::make_shared<detail::timing>();
  t->span = span;
  t->call = std::move(f);
  frames.push_back(t);
  return timer(t);
}

void timerList::fire(double now) {
  constexpr double rounding = 1e-6;  // sums of frame times may miss the due time by a hair
  while (!waiting.empty() && waiting.front()->due <= now + rounding) {
    std::pop_heap(waiting.begin(), waiting.end(), later);
    const auto t = std::move(waiting.back());
    waiting.pop_back();
    if (!t->lasts()) continue;
    const bool goesOn = t->left != 1;
    if (goesOn) {
      if (t->left > 1) --t->left;
      t->due = std::max(t->due + t->interval, now + .001);  // at most one call a frame
      waiting.push_back(t);
      std::push_heap(waiting.begin(), waiting.end(), later);
    }
    t->call();
    if (!goesOn) t->cancelled = true;
  }
}

void timerList::frame() {
  for (std::size_t i = 0, n = frames.size(); i < n && i < frames.size(); ++i)
    if (const auto t = frames[i]; t->lasts()) t->call();
  std::erase_if(frames, [](auto& t) { return !t->lasts(); });
}

void timerList::clear() {
  waiting.clear();
  frames.clear();
}

timerList& timers() {
  static timerList t;
  return t;
}

}  // namespace stage
