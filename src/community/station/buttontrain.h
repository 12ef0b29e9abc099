// A button to the station in the window's upper left corner. Only the gallery shows it.
#pragma once
#include "framework/touchbutton.h"

class ButtonTrain : public qvImageButton {
 public:
  using Args = group::Args;
  explicit ButtonTrain(const Args& a);
};
