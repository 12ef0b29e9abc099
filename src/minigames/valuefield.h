// A white number on a bar, as the minigames show points and rewards. It stands by the middle of its bar.
#pragma once
#include "stage/image.h"
#include "stage/label.h"

using namespace stage;

class valueField : public group {
 public:
  struct Args {
    std::string background = "art/menus/bgnumber.png";
    std::string icon;  // at the bar's left end
    double iconScale = 1;
    bool hideBackground = false;  // the number then follows the icon
    double textOffset = 0;
    place at;
  };
  explicit valueField(const Args& a);

  /// Rounded down, with the language's thousands mark.
  valueField& setText(double value);
  valueField& setText(const std::string& text);

  std::shared_ptr<image> bg, icon;
  std::shared_ptr<label> txt;
};
