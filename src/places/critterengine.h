// Decides when a creature has its next gift ready, while a place that shows gifts is on screen: `APP->critengine`.
#pragma once
#include <optional>
#include "stage/life.h"

struct CritterKind;
struct CritterRecord;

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

/// The first gift is due from the beginning, each later one at its time.
bool giftIsDue(const CritterRecord& critter, const CritterKind& kind, double now);
