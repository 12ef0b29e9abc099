// Explains the three kinds of load in the dream game. A touch anywhere on it is as good as its button.
#pragma once
#include "ui/dialog.h"

class dialogDreamLoads : public dialogPlain {
 public:
  struct Args {
    std::function<void()> onRead;
  };
  explicit dialogDreamLoads(const Args& a);

 private:
  /// Returns the place for its pictures.
  point addRow(int row);
};
