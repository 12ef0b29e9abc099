// Looks now and then which creatures have a gift ready, while a place that shows gifts is on screen: `APP->critengine`.
// The rule stands in places/yard/yards.h.
#pragma once
#include <optional>
#include "stage/life.h"

class critterengine : public stage::life {
 public:
  void start();
  void stop();
  bool running() const { return frames.running(); }
  /// Looks at all creatures now and then, or at once. Posts `critteritem` for each gift that is due.
  void update(bool atOnce = false);

 private:
  void scan();
  stage::timer frames;
  std::optional<double> next;  // when it looks again, by `APP->time`
};
