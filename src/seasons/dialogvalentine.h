// An egg's letter for Valentine's Day, as a dialog. Only the gallery shows it.
#pragma once
#include "stage/label.h"
#include "ui/dialog.h"

class modelEgg;

class dialogValentine : public dialogBase {
 public:
  struct Args {
    std::shared_ptr<modelEgg> egg;
    std::string title;  // else it names the egg
    bool bodyshadow = false;
  };
  explicit dialogValentine(const Args& a);

 private:
  /// Returns its box.
  box addParagraph(const std::string& text, alignment side, double y, double anchorY = 0);
};
