// The game's push button. It stands by its middle:
//   ui->add<button>({.defaultFile = "art/menus/btn_ok.png", .onRelease = [this] { leave(); }, .at = {.x = 90}});
#pragma once
#include <optional>
#include <string>
#include "app/fonts.h"
#include "stage/label.h"
#include "ui/control.h"

class button : public control {
 public:
  struct Args {
    std::string defaultFile, overFile;  // the picture, and another one while it is pressed
    std::string sheet;                  // or frames of a sheet
    int defaultFrame = 1, overFrame = 0;
    double width = 0, height = 0;  // without a picture: an invisible area that answers
    std::string label;
    std::string font = face::BangoPro;
    double fontSize = 30;
    color labelColor{1, 1, 1};
    alignment labelAlign = alignment::centre;
    double labelXOffset = 0, labelYOffset = 0;
    double labelWidth =
        0;  // the room for the label, which gets smaller to fit; else the picture without its round ends
    bool rapidPress = false;  // answers again at once
    bool enabled = true;
    bool fine = false;  // for pictures shown larger than drawn
    handler<touch&> onPress, onRelease, onCancel, onEvent;
    place at;
  };
  explicit button(const Args& a);

  void setLabel(const std::string& text);

 protected:
  void showPressed(bool pressed) override;

 private:
  void showPicture();
  void makeLabel();
  Args args;
  bool pressed = false;
  std::shared_ptr<node> picture;
  std::shared_ptr<stage::label> text;
};
