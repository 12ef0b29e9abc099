#include "stage/moves.h"
#include <algorithm>
#include "stage/clock.h"
#include "stage/node.h"

namespace stage {

struct detail::moving {
  struct part {
    prop<double>* what;  // of the moved object, good for as long as `of` lasts
    double wanted = 0, from = 0, to = 0;
  };
  lifespan owner, of;  // `of` is the moved object's, empty for a free value
  const node* object = nullptr;
  std::vector<part> parts;
  double first = 0, last = 0;  // of a free value
  std::function<void(double)> free;
  double begin = 0, time = 0;
  easing ease;
  int left = 1;
  bool by = false, from = false, started = false, cancelled = false;
  std::string tag;
  std::function<void()> onStart, onRepeat, onComplete;

  bool lasts() const { return !cancelled && owner->lasts && (!of || of->lasts); }
  void start() {
    started = true;
    if (from) return;
    for (auto& p : parts) {
      p.from = *p.what;
      p.to = by ? p.from + p.wanted : p.wanted;
    }
  }
  void show(double share) {
    const double k = ease ? ease(share) : share;
    for (auto& p : parts) *p.what = p.from + (p.to - p.from) * k;
    if (free) free(first + (last - first) * k);
  }
};

template <class Args>
std::shared_ptr<detail::moving> begun(const lifespan& owner, Args& a) {
  auto m = std::make_shared<detail::moving>();
  m->owner = owner;
  m->begin = clock::now() + a.delay;
  m->time = a.time;
  m->ease = std::move(a.ease);
  m->left = a.repeats;
  m->tag = std::move(a.tag);
  m->onStart = std::move(a.onStart);
  m->onRepeat = std::move(a.onRepeat);
  m->onComplete = std::move(a.onComplete);
  return m;
}

void moveHandle::cancel() {
  if (auto m = it.lock()) m->cancelled = true;
  it.reset();
}

bool moveHandle::running() const {
  auto m = it.lock();
  return m && m->lasts();
}

moveHandle moveList::add(std::shared_ptr<detail::moving> m) {
  running.push_back(m);
  return moveHandle(m);
}

moveHandle moveList::add(const lifespan& owner, node& n, moveArgs a) {
  auto m = begun(owner, a);
  m->of = n.lasting();
  m->object = &n;
  m->by = a.by;
  m->from = a.from;
  auto part = [&](const std::optional<double>& wanted, prop<double>& p) {
    if (wanted) m->parts.push_back({&p, *wanted});
  };
  part(a.x, n.x);
  part(a.y, n.y);
  part(a.alpha, n.alpha);
  part(a.rotation, n.rotation);
  part(a.xScale ? a.xScale : a.scale, n.xScale);
  part(a.yScale ? a.yScale : a.scale, n.yScale);
  if (auto* g = dynamic_cast<group*>(&n)) {
    part(a.maskX, g->maskX);
    part(a.maskY, g->maskY);
    part(a.maskScale, g->maskXScale);
    part(a.maskScale, g->maskYScale);
  }
  if (m->from)
    for (auto& p : m->parts) {
      p.to = *p.what;
      p.from = m->by ? p.to + p.wanted : p.wanted;
      *p.what = p.from;
    }
  return add(std::move(m));
}

moveHandle moveList::add(const lifespan& owner, tweenArgs a) {
  auto m = begun(owner, a);
  m->first = a.from;
  m->last = a.to;
  m->free = std::move(a.step);
  return add(std::move(m));
}

void moveList::cancel(const node& of) {
  for (auto& m : running)
    if (m->of == of.lasting()) m->cancelled = true;
}

void moveList::cancelInside(const node& of, const std::string& except) {
  for (auto& m : running) {
    if (!m->of || !m->lasts() || (!except.empty() && m->tag == except)) continue;
    if (m->object == &of || m->object->isIn(of)) m->cancelled = true;
  }
}

void moveList::cancel(const std::string& tag) {
  for (auto& m : running)
    if (m->tag == tag) m->cancelled = true;
}

void moveList::step(double now) {
  constexpr double rounding = 1e-6;  // sums of frame times may miss the end by a hair
  for (std::size_t i = 0, n = running.size(); i < n && i < running.size(); ++i) {
    const auto m = running[i];
    if (!m->lasts() || now + rounding < m->begin) continue;
    if (!m->started) {
      m->start();
      if (m->onStart) m->onStart();
      if (!m->lasts()) continue;
    }
    while (m->lasts()) {
      const double gone = now - m->begin;
      if (gone + rounding < m->time) {
        m->show(std::max(gone, 0.) / m->time);
        break;
      }
      m->show(1);
      if (m->left == 1) {
        m->cancelled = true;
        if (m->onComplete) m->onComplete();
        break;
      }
      if (m->left > 1) --m->left;
      m->begin += std::max(m->time, 1.0);
      if (m->onRepeat) m->onRepeat();
    }
  }
  std::erase_if(running, [](auto& m) { return !m->lasts(); });
}

void moveList::clear() { running.clear(); }

moveList& moves() {
  static moveList m;
  return m;
}

}  // namespace stage
