// An on/off switch. It turns over when the finger is lifted on it, before `onRelease` hears of it.
#pragma once
#include <string>
#include "app/fonts.h"
#include "stage/image.h"
#include "stage/label.h"
#include "ui/control.h"

class switch_ : public control {
 public:
  struct Args {
    std::string sheet;
    int frameOn = 2, frameOff = 1, frameDisabled = 0;  // without a frame for it, a disabled switch is paled
    bool initialSwitchState = false;
    std::string label;
    std::string font = face::AndesExtraBold;
    double fontSize = 24;
    color labelColor{.243f, .192f, .467f};
    alignment labelAlign = alignment::centre;
    double labelXOffset = 0, labelYOffset = 0;  // from the middle
    bool emboss = false;                        // the label looks pressed into the switch
    handler<touch&> onPress, onRelease, onCancel, onEvent;
    place at;
  };
  explicit switch_(const Args& a);

  bool isOn() const { return on; }
  void setState(bool isOn);

 protected:
  bool feel(touch& t) override;
  void released(touch& t) override;
  void showEnabled() override;

 private:
  const int frameOn, frameOff, frameDisabled;
  std::shared_ptr<sprite> picture;
  bool on;
};
