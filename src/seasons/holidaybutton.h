// What stands by a house during a holiday. A tap on it reaches neither house nor gate; a drag still turns the wheel.
#pragma once
#include "framework/touchbutton.h"

class holidayButton : public qvImageButton {
 public:
  holidayButton(const std::string& img, const place& at)
      : qvImageButton({.img = img, .at = at, .endclick = true, .clickFunc = [this](auto&) { clickCallback(); }}) {}

 protected:
  virtual void clickCallback() = 0;
  bool onClick(touch& t) override { return qvImageButton::onClick(t) || t.phase == touch::began; }
};
