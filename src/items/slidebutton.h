// A knob that jumps between a left and a right place at each touch. Its `click` is `selected` at the right. Only the
// gallery shows it.
#pragma once
#include "framework/touchbutton.h"

class slidebutton : public qvButtonBase {
 public:
  struct Args {
    std::string img;
    std::shared_ptr<node> knob;  // instead of the picture; without both, a square
    int left = 0, right = 1;     // what the places stand for
    bool enabled = true, endclick = false;
    std::function<void(const ::click&)> clickFunc;
    place at;
  };
  explicit slidebutton(const Args& a);

  int value() const { return atRight() ? right : left; }

 protected:
  bool onClick(touch& t) override;

 private:
  bool atRight() const { return knob->x > 0; }
  std::shared_ptr<node> knob;
  const int left, right;
  const bool onRelease;
};
