// The one dialog in which the player types a name, for an egg or a house. Only the back key leaves it without one.
//   APP->dialogs->open<dialogEggNaming>({.fn = whileHere([this](const std::string& name) {…})});
#pragma once
#include "ui/dialog.h"

namespace stage {
class textfield;
}

class dialogEggNaming : public dialogBase {
 public:
  struct Args {
    std::string title, text;                          // else those for an egg
    std::function<void(const std::string& name)> fn;  // after the dialog has closed
  };
  explicit dialogEggNaming(const Args& a);

  /// A shadow on the ground under a picture, in the picture's own group.
  static std::shared_ptr<image> createCritterShadow(node& picture);

 private:
  void createField();
  void makeRoom(const box& window);
  void showin(bool noFocus = false);
  void hidein();
  void slideTo(double to);
  void submit();
  void accept(const std::string& name);

  const std::function<void(const std::string&)> fn;
  std::shared_ptr<textfield> input;
  bool typing = false;
  moveHandle sliding;
  double slidesTo = 0;
};
