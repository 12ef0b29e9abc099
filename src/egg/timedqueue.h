// What a creature shows one after the other: each entry applies a while after the one before it, on the game clock.
//
//   moodengine moods{[this](const std::string& mood) { setMood(mood); }};
//   moods.clear().add(4000, "default");
//   moods.update(APP->gtime);  // on every frame
#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <string>

template <class T>
class timedqueue {
 public:
  explicit timedqueue(std::function<void(const T&)> apply) : apply(std::move(apply)) {}

  timedqueue& add(double ms, T data) {
    q.push_back({ms, std::move(data)});
    return *this;
  }
  /// Drops what waits, and what was taken up.
  timedqueue& clear() {
    q.clear();
    active.reset();
    return *this;
  }

  void update(double gtime) {
    if (active) {
      if (active->time >= gtime) return;
      const T data = std::move(active->data);
      active.reset();
      apply(data);
    }
    if (q.empty()) return;
    active = std::move(q.front());
    q.pop_front();
    active->time += gtime;
  }

 private:
  struct entry {
    double time = 0;  // milliseconds after the entry before it; once taken up, when it applies
    T data;
  };
  std::function<void(const T&)> apply;
  std::deque<entry> q;
  std::optional<entry> active;
};

using moodengine = timedqueue<std::string>;
using poseengine = timedqueue<double>;  // degrees of the creature's lean
