// First in, first out. Elements keep the number under which they came, counted from 1. Nothing in the game uses it.
#pragma once
#include <algorithm>
#include <deque>
#include <iostream>
#include <stdexcept>

template <class T>
class Queue {
 public:
  void insert(T value) { inside.push_back(std::move(value)); }
  T retrieve() {
    if (isempty()) throw std::logic_error("cannot retrieve from empty queue");
    T oldest = std::move(inside.front());
    inside.pop_front();
    ++first;
    return oldest;
  }
  bool isempty() const { return inside.empty(); }
  int numElements() const { return static_cast<int>(inside.size()); }
  /// The number of the oldest element that equals `value`, or 0.
  int find(const T& value) const {
    const auto it = std::find(inside.begin(), inside.end(), value);
    return it == inside.end() ? 0 : first + static_cast<int>(it - inside.begin());
  }
  void printQueue(std::ostream& out = std::cout) const {
    out << "Queue:\n";
    for (int n = first; const T& element : inside) out << n++ << ':' << element << '\n';
  }

 private:
  std::deque<T> inside;
  int first = 1;
};
