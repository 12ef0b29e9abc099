// The running challenge: its badge, what to do, the time left and the rewards. When another takes its place the old
// badge shatters. Once no challenge is left, the golden trophy. Its origin is its upper left corner.
#pragma once
#include "stage/node.h"

struct BadgeTask;
class dynamicbadge;

class challengePage : public stage::group {
 public:
  struct Args {
    double width = 0, height = 0;
    double top = 0;  // so much of it lies under the panel's banner
    stage::place at;
  };
  explicit challengePage(const Args& a);

 private:
  void rebuild();
  void showChallenge(const BadgeTask& task);
  void showTrophy();
  /// Returns their upper edge.
  double addTerms(const BadgeTask& task);
  void addCountdown();
  void shatter(const std::shared_ptr<dynamicbadge>& old);

  const double wide, high, top;
  std::shared_ptr<group> terms;  // texts and rewards
  std::shared_ptr<group> countdown;
  std::shared_ptr<dynamicbadge> challengeicon;
};
