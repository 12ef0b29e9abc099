// A tap on a thing of a place. Unless the thing keeps the finger (`touch::keep`), a drag of what lies behind can begin
// on it.
#pragma once
#include "stage/node.h"

class tap {
 public:
  /// True when the finger is lifted on the object on which it went down.
  bool by(const stage::touch& t, stage::node& on);

 private:
  void press(const stage::touch& t, stage::node& on);
  void forget();
  std::weak_ptr<stage::node> thing;
  int finger = 0;
  stage::timer watch;
};
