// An upright gauge whose needle rises with its value. It stands by the middle of its face.
#pragma once
#include "stage/image.h"

using namespace stage;

class mgebSpeedIndicator : public group {
 public:
  struct Args {
    std::string bg, fg;          // face and needle
    double top = 0, bottom = 0;  // how far the needle's lower edge stays from the face's edges
    double value = 0;
    std::string text;  // below the gauge
    double fontsize = 18;
    place at;
  };
  explicit mgebSpeedIndicator(const Args& a);

  /// From 0 to 1.
  void setValue(double value);

 private:
  const std::shared_ptr<image> bg, fg;
  const double top, bottom;
};
