// Counts a round in, above the middle of the screen and with its sound. It ends by itself, and then calls `onDone`.
#pragma once
#include "stage/image.h"

class countdown : public stage::sprite {
 public:
  struct Args {
    std::function<void()> onDone;
    stage::place at;
  };
  explicit countdown(const Args& a);

 protected:
  void onDestroy() override;
};
