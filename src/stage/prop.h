// A number or text of an object on screen. Changing it tells the stage that the picture must be drawn again.
#pragma once
#include <utility>

namespace stage {

namespace detail {
inline bool pictureChanged = true;
}
inline void drawAgain() { detail::pictureChanged = true; }

template <class T>
class prop {
 public:
  prop(T v = {}) : value(std::move(v)) {}
  prop(const prop&) = default;
  operator const T&() const { return value; }
  const T& operator()() const { return value; }
  const T* operator->() const { return &value; }
  prop& operator=(const prop& o) { return *this = o.value; }
  prop& operator=(T v) {
    if (!(value == v)) {
      value = std::move(v);
      drawAgain();
    }
    return *this;
  }
  prop& operator+=(const T& v) { return *this = value + v; }
  prop& operator-=(const T& v) { return *this = value - v; }
  prop& operator*=(const T& v) { return *this = value * v; }
  prop& operator/=(const T& v) { return *this = value / v; }

 private:
  T value;
};

}  // namespace stage
